using Game.UI.Common;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Moxa.Engine.Ui;

namespace Game.UI.TreasureHunting.SelectTeam;

/// <summary>The card of a cat that can join the team. A click adds the cat to the team, and another click removes it.</summary>
public sealed class ChooseCatView : UiComponent, IContentSetup<ChooseCatView.Content>, IIndexSetup
{
    [SceneField] private CatView _catView = null!;
    [SceneField] private SceneObject _recommendedStar = null!;
    [SceneField] private List<SceneObject> _selectedMarks = [];
    [SceneField] private Sprite _normalBkg = null!;
    [SceneField] private Sprite _recommendedBkg = null!;
    [SceneField] private Sprite _selectedBkg = null!;

    /// <summary>The pictures that darken while the cat is in the team.</summary>
    [SceneField] private List<Image> _tinted = [];
    [SceneField] private Color _selectedTintColor = Color.White;

    private Content _content = null!;

    public bool IsSelected { get; private set; }
    public CatStatus.Content CatContent => _content.CatContent;

    public void Setup(Content content)
    {
        _content = content;
        _recommendedStar.SetActive(content.IsRecommended);
        _catView.Setup(content.CatContent);
        _catView.SetEnergyVisible(content.IsEnergyVisible);
        ShowSelected(false);
    }

    public void SetupName(string prefix, int index) => Object.Name = $"ChooseCatView_{index}";

    public void HandleClick()
    {
        if (_content.HandleClick(CatContent)) ShowSelected(!IsSelected);
    }

    private void ShowSelected(bool isSelected)
    {
        IsSelected = isSelected;
        foreach (var mark in _selectedMarks) mark.SetActive(isSelected);
        Object.Get<UiSelectable>()!.SetNormalSprite(isSelected ? _selectedBkg : _content.IsRecommended ? _recommendedBkg : _normalBkg);
        foreach (var image in _tinted) image.Color = isSelected ? _selectedTintColor : Color.White;
    }

    /// <param name="HandleClick">Adds or removes the cat. Returns whether the team has changed.</param>
    public sealed record Content(
        CatStatus.Content CatContent, bool IsRecommended, bool IsEnergyVisible, Func<CatStatus.Content, bool> HandleClick);
}
