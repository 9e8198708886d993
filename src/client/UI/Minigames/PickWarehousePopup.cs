using System.Numerics;
using Game.Assets;
using Game.Gameboard.Cats;
using Game.GameCamera;
using Game.Managers;
using Game.Sound;
using Game.UI.Common;
using Game.UI.Main;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Moxa.Engine.Ui;
using Shared.GameArea.Items;

namespace Game.UI.Minigames;

/// <summary>The warehouse, out of which a thing flies to the cat that has wished for it.</summary>
[Popup(nameof(PickWarehousePopup), PopupPriority.Common, false)]
public sealed class PickWarehousePopup : Popup, IFlyingItemConsumer
{
    /// <summary>Seconds until the thing starts to fly.</summary>
    private const float Delay = 1;

    /// <summary>Holds the thing until it flies.</summary>
    [SceneField] private SceneObject _wish = null!;
    [SceneField] private Image _thing = null!;

    private CatObject _cat = null!;
    private ItemAmount _item = ItemAmount.None;

    public Sprite? ResourceSprite { get; private set; }

    /// <summary>The target of the flying thing, which follows the cat's position on the screen.</summary>
    [SceneField] public RectTransform LandTransform { get; private set; } = null!;

    public static async Task TryOpen(CatObject catObject, ItemAmount item, bool force)
    {
        var popup = await GameManager.Instance.UI.AddPopup<PickWarehousePopup>(UIManager.Layers.Ui, force);
        (popup._cat, popup._item) = (catObject, item);
        popup.Open();
    }

    public void PrepareAmount(long amount) { }
    public void Animate(float dt) { }
    public void ConsumePartialAmount(long amount) => SimpleClose();

    protected override void OnOpen(bool isReopening)
    {
        ResourceSprite = _item.Item!.Icon.Load();
        _thing.Show(ResourceSprite);
        _wish.SetActive(true);
        Run(SendItem());
    }

    protected override void OnLateFrame(float seconds)
    {
        if (_cat.IsAlive) LandTransform.AnchoredPosition = CameraManager.MainCamera!.PointOnCanvas(_cat.Transform.Position + Vector3.UnitY);
    }

    private IEnumerator<Wait> SendItem()
    {
        yield return Wait.Seconds(Delay);
        _wish.SetActive(false);
        Play(SoundGeneralHolder.Instance?.FlyingResourceThing);
        HudPanel.AddFlyingItems(new ItemArray(_item), Transform.Children[0].Object, this);
    }
}
