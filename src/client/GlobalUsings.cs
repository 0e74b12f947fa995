global using static Banners.Client.Singletons;
global using static Banners.Client.Wording;
