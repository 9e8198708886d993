using System.Numerics;
using Game.Assets;
using Game.TreasureHunting.Decoration;
using Moxa.Engine;
using Moxa.Engine.Animation;
using Moxa.Engine.Drawing;
using Shared.Utilities;

namespace Game.TreasureHunting;

// The part that needs a scene.
public sealed partial class TileMap
{
    private static readonly ShaderProperty _mixing = new("_Mixing");

    /// <summary>The parent of all that belongs to the board.</summary>
    public Transform Root { get; private set; } = null!;

    /// <summary>Lays the board of the game out.</summary>
    public void Init(Transform root)
    {
        Root = root;
        var settings = dataProvider.Settings;
        var templates = settings.GetTileSet(dataProvider.Map.TileSet)
            ?? throw new InvalidOperationException($"The board's settings have no tiles for {dataProvider.Map.TileSet}.");
        Init(settings.TileSize, place => Add(templates.RandomOrDefault()!, place).Get<Tile>()!);
        if (settings.CloudTemplate is { } clouds) Add(clouds, new(TileSize / 2, settings.CloudYOffset, TileSize / 2));
        if (!settings.UseDecorations) return;
        foreach (var piece in dataProvider.GetDecorator(this).Decorate()) AddDecoration(settings, piece);
    }

    /// <summary>The corners of the board, by their x and z in the world.</summary>
    public Vector2[] GetBounds()
    {
        return [Corner(0, 0), Corner(0, _map.Height), Corner(_map.Width, _map.Height), Corner(_map.Width, 0)];

        Vector2 Corner(int x, int z)
        {
            var place = Root.Position + GetPosition(x, z);
            return new(place.X, place.Z);
        }
    }

    /// <summary>The height of the ground at a position, which is relative to the root.</summary>
    public float GetGroundHeight(Vector3 position)
    {
        var cell = new Vector2(_xStart - position.X, _zStart - position.Z) / TileSize;
        var nearest = Vector2.Round(cell);
        return GetTile((int)nearest.X, (int)nearest.Y)?.View?.GetGroundHeight((cell - nearest) * TileSize) ?? 0;
    }

    /// <summary>Flies a spark from one tile to another. It never arrives if the board is destroyed meanwhile.</summary>
    public void UseAbilityEffect(int fromIndex, int toIndex, Action? onDone = null)
    {
        var settings = dataProvider.Settings;
        var spark = Add(settings.UseAbilityFxTemplate!, GetPosition(fromIndex) + Vector3.UnitY);
        var target = Root.ToWorld(GetPosition(toIndex) + Vector3.UnitY);
        Root.World.Tweens.Sequence()
            .Wait(settings.AbilityEffectStartDuration)
            .Append(spark.Transform.MoveTo(target, settings.AbilityEffectFlyDuration).Ease(Ease.Linear))
            .Call(() => spark.Get<Particles>()?.Stop())
            .Wait(settings.AbilityEffectStopDuration)
            .On(spark)
            .OnComplete(() =>
            {
                spark.Destroy();
                onDone?.Invoke();
            });
    }

    /// <summary>Puts a copy of a template on the board.</summary>
    public SceneObject Add(Template template, Vector3 position)
    {
        var made = template.Object.Copy(Root.Object);
        made.Transform.LocalPosition = position;
        return made;
    }

    private void AddDecoration(TreasureHuntingGameSettings settings, DecorationPiece piece)
    {
        if (settings.GetRandomDecoration(piece.Type) is not { } template) return;
        var made = Add(template, piece.Position);
        (made.Transform.LocalEuler, made.Transform.LocalScale) = (new(0, piece.Rotation, 0), piece.Scale);
        if (made.InChildren<Renderer>() is not { } renderer) return;
        // Decorations stand where no tile is, so there is nothing for a shadow to fall on.
        renderer.CastsShadow = false;
        if (piece.Blend > 0 && renderer.SharedMaterial.Has(_mixing)) renderer.Material.Set(_mixing, piece.Blend);
    }
}
