using System.Numerics;
using Game.GameCamera;
using Game.TreasureHunting;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Ui;
using Shared.GameArea.Items;

namespace Game.UI.TreasureHunting;

internal static class BoardExtensions
{
    /// <summary>All items that the team carries. In a dungeon, these include the items from earlier rooms.</summary>
    public static ItemArray GetCarriedItems(this TreasureHuntingGame game)
    {
        var items = new ItemArray();
        items.SafeMerge(game.DataProvider.InitialBackpackItems);
        items.SafeMerge(game.Backpack.GatheredItems);
        return items;
    }

    /// <summary>Moves a part of a screen over an object of the board, or over a point at this height above the object.</summary>
    public static void PlaceOver(this RectTransform rect, Transform? boardObject, float height = 0)
    {
        if (boardObject is not { IsAlive: true } || CameraManager.MainCamera is not { } camera) return;
        var pixel = camera.PointOnScreen(boardObject.Position + Vector3.UnitY * height);
        rect.LocalPosition = new(rect.World.Canvases.FromPixels(pixel, (RectTransform)rect.Parent!), 0);
    }
}
