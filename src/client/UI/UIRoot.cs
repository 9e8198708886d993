using Moxa.Engine.Ui;

namespace Game.UI;

/// <summary>The parent of the popup in its file. Loaded alone, as for a picture, it brings its own canvas.</summary>
public sealed class UIRoot : UiComponent
{
    protected override void OnCreated()
    {
        if (Object.InParents<Canvas>() is null) Object.Add<Canvas>();
    }
}
