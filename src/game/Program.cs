using Banners.Game;

if (args is ["look", .. var names]) return Look.Run(names);
Console.WriteLine("game");
return 0;
