using Moxa.Engine.Ui;

namespace Game.UI;

/// <summary>Holds the popup in its file. On its own, as when somebody photographs it, it stands on a canvas.</summary>
public sealed class UIRoot : UiComponent
{
    protected override void OnCreated()
    {
        if (Object.InParents<Canvas>() is null) Object.Add<Canvas>();
    }
}
