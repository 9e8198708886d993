using Game.Assets;
using Moxa.Engine;
using Moxa.Engine.Ui;

namespace Game.UI.CatsUi;

/// <summary>
/// Counts the cats of a collection that are in town, and has the button for the reward. After the reward, shows congratulations instead.
/// </summary>
public sealed class CollectionCatCounter : UiPanel<Popup>
{
    [SceneField] private SceneObject _collectionInfo = null!;
    [SceneField] private SceneObject _congratulation = null!;
    [SceneField] private Slider _countSlider = null!;
    [SceneField] private Label _countLabel = null!;
    [SceneField] private SceneObject _activationEffect = null!;
    [SceneField] private Selectable _bonusButton = null!;

    private Func<Content>? _getContent;

    public void Setup(Func<Content> getContent)
    {
        _getContent = getContent;
        Refresh();
    }

    public override void Refresh()
    {
        if (_getContent?.Invoke() is not { } content) return;
        var isComplete = content.CurrentCatAmount == content.TotalCatAmount;
        // Hide the panel if the collection got a new cat after its reward was collected: neither counter nor congratulation would be right.
        Object.SetActive(isComplete || !content.IsCollected);
        _congratulation.SetActive(content.IsCollected);
        _collectionInfo.SetActive(!content.IsCollected);
        if (content.IsCollected) return;
        _countSlider.Value = content.Progress;
        _countLabel.Text = $"{content.CurrentCatAmount}/{content.TotalCatAmount}";
        _activationEffect.SetActive(isComplete);
        _bonusButton.Interactable = isComplete;
        foreach (var image in _bonusButton.Object.AllInChildren<Image>()) image.Material = UiSettings.GetGrayscaleMaterial(!isComplete);
    }

    public readonly record struct Content(bool IsCollected, int TotalCatAmount, int CurrentCatAmount)
    {
        public float Progress => TotalCatAmount > 0 ? Math.Min(1, (float)CurrentCatAmount / TotalCatAmount) : 0;
    }
}
