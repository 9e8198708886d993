using Moxa.Engine;
using Moxa.Engine.Ui;

namespace Game.UI.TreasureHunting.ThHud;

/// <summary>Shows one of several pictures of the same thing.</summary>
public sealed class OptionSelecter : UiComponent
{
    [SceneField] private List<Image> _options = [];

    public int Count => _options.Count;

    public void SetOption(int index)
    {
        foreach (var option in _options) option.Enabled = false;
        _options[index].Enabled = true;
    }
}
