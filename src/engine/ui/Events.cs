using System.Numerics;

namespace Banners.Engine;

// What the pointer does is told to every component of the touched object that wants to know it.

/// <summary>Pressed and let go on the same object.</summary>
public interface IClicked
{
    void OnClick();
}

/// <summary>A second click within 0.3 s; it comes after that click's own notification.</summary>
public interface IDoubleClicked
{
    void OnDoubleClick();
}

/// <summary>True when a finger goes down on the object, false when that finger goes up, wherever it is.</summary>
public interface IPressed
{
    void OnPress(bool pressed);
}

/// <summary>The pressed finger has moved, in design units.</summary>
public interface IDragged
{
    void OnDrag(Vector2 delta);
}

/// <summary>True before the first drag notification of a press, false after the last.</summary>
public interface IDragStarted
{
    void OnDragStart(bool started);
}

/// <summary>The mouse has come over the object or left it.</summary>
public interface IHovered
{
    void OnHover(bool over);
}

/// <summary>The wheel turned over the object or something below it. The nearest object that wants it gets it.</summary>
public interface IScrolled
{
    void OnScroll(float notches);
}

/// <summary>The object was chosen by a press, or another one since.</summary>
public interface ISelected
{
    void OnSelect(bool selected);
}

/// <summary>A key while the object is selected.</summary>
public interface IKeyed
{
    void OnKey(Key key);
}

/// <summary>The text of an input field has changed.</summary>
public interface ITyped
{
    void OnInput(string text);
}

/// <summary>Enter in an input field.</summary>
public interface ISubmitted
{
    void OnSubmit();
}

/// <summary>A control that is neither a button nor a field: the Tab key leads to it, too.</summary>
public interface ITabStop : IClicked
{
    /// <summary>A click on it does something now.</summary>
    bool IsStop { get; }
}
