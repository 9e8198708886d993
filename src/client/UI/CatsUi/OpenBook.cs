using Moxa.Engine;
using Moxa.Engine.Ui;

namespace Game.UI.CatsUi;

/// <summary>Makes the Catopedia as wide as the window allows, with as many cards on its left page as on its right.</summary>
public sealed class OpenBook : UiComponent
{
    [SceneField] private float _widest;

    /// <summary>The book is narrower than the window by at least this much.</summary>
    [SceneField] private float _margin;

    /// <summary>The width that the book needs in addition to its cards.</summary>
    [SceneField] private float _border;
    [SceneField] private float _narrowestColumn;

    private Grid Pages => field ??= Object.InChildren<Grid>(inactive: true)!;

    protected override void OnEnabled() => Fit();
    protected override void OnFrame(float seconds) => Fit();

    private void Fit()
    {
        var width = Math.Min(_widest, World.Canvases.Size.X - _margin);
        Rect.SetSize(Rect.Size with { X = width });
        Pages.Columns = 2 * Math.Max(1, (int)((width - _border) / 2 / _narrowestColumn));
        Pages.Cell = Pages.Cell with { X = (width - _border) / Pages.Columns };
    }
}
