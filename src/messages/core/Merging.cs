namespace Banners.Messages;

// How a reply is merged into the record that the client holds. Without a rule every field takes what the reply says, and an empty
// list clears the held one. A rule stands on the record that it is about.

/// <summary>
/// In a list it stands for a place: a slot, a stage, a step of rewards. While the list keeps its length its entries stay the same
/// objects, and no other list shares them.
/// </summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class MergeInPlaceAttribute : Attribute;

/// <summary>A list of it is only sent along when it has changed: an empty one says nothing, and never clears the held one.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class MergeUnlessEmptyAttribute : Attribute;

/// <summary>Only the first record of a thing is sure to hold this field: it stays once it says something.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class MergeOnceAttribute : Attribute;
