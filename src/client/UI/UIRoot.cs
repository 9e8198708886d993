using Moxa.Engine.Ui;

namespace Game.UI;

/// <summary>The root object of a popup's file. If the file is loaded alone, as for a picture, this adds the missing canvas.</summary>
public sealed class UIRoot : UiComponent
{
    protected override void OnCreated()
    {
        if (Object.InParents<Canvas>() is null) Object.Add<Canvas>();
    }
}
