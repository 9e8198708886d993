using Game.UI;

namespace Moxa.Content.Pictures;

/// <summary>
/// Marks a static method without parameters that opens a popup with sample content in the running game, and returns a task. "content shot"
/// knows it as "ShopPopup.Method". A method called Default replaces the popup's own <see cref="Popup.DebugOpen"/>.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public class SampleAttribute(Type popup) : Attribute
{
    public Type Popup => popup;

    /// <summary>For how many days the sample's town has been played. After a month, little is left to build or to unlock.</summary>
    public int Days { get; set; } = PopupSample.UsualDays;

    /// <summary>Whether the sample needs a town of its own, because others can't use the state that it leaves, such as a hunt.</summary>
    public bool NeedsOwnTown { get; set; }
}

/// <inheritdoc/>
public sealed class SampleAttribute<TPopup>() : SampleAttribute(typeof(TPopup)) where TPopup : Popup;
