using System.Numerics;

namespace Banners.Engine;

/// <summary>One thing that stands about.</summary>
/// <param name="Kind">One of <see cref="PropMaker.Kinds"/>, or the skin of what is cut out of paper.</param>
/// <param name="Turn">Null: a model stands as it was made, a cutout turns to whoever looks.</param>
/// <param name="Seed">What tells it from others of its kind; a cutout with an even one is mirrored, unless it bears letters.</param>
internal readonly record struct Prop(string Kind, PropMaker.Colors Colors, Vector3 At, float? Turn, float Size, int Seed);
