using Game.Assets;
using Game.Managers;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Ui;
using Shared.GameArea.Cats;
using Shared.GameArea.Items;

namespace Game.UI.Common;

/// <summary>
/// A cat's picture in the circle of its rarity: with the cat's level if it lives in town, and grey if it can't be summoned yet.
/// </summary>
public sealed class CatItem : UiComponent
{
    [SceneField] private Image _levelImage = null!;
    [SceneField] private Label _levelLabel = null!;

    public enum Lock { None, Available, Requirement, Unavailable }

    [SceneField] public Image CatImage { get; private set; } = null!;
    [SceneField] public Image RarityImage { get; private set; } = null!;

    /// <returns>False when the cat is shown as locked.</returns>
    public bool Setup(CatData catData, bool showLevel, bool useLock)
    {
        CatImage.Show(catData.Icon);
        RarityImage.Show(catData.Rarity.CircleIcon);
        var cat = catData.GetCatObject()?.Unit;
        _levelImage.Object.SetActive(showLevel && cat is not null);
        if (showLevel && cat is not null)
        {
            _levelImage.Show(catData.Rarity.LevelIcon);
            _levelLabel.Text = $"{cat.Level.Value}";
        }
        var catLock = cat is null && useLock ? FindLock(catData) : Lock.None;
        SetLock(catLock);
        return catLock is Lock.None or Lock.Available;
    }

    public void SetLock(Lock catLock) => SetGrayScale(catLock is Lock.Requirement or Lock.Unavailable);

    public void SetGrayScale(bool gray) =>
        CatImage.Material = RarityImage.Material = _levelImage.Material = UiSettings.GetGrayscaleMaterial(gray);

    private static Lock FindLock(CatData catData)
    {
        var area = GameManager.GameArea;
        if (!area.CheckRequirements(catData.Requirements)) return Lock.Requirement;
        return area.CheckRequirements(price: new ItemArray(catData.Purchase)) ? Lock.Available : Lock.Unavailable;
    }
}
