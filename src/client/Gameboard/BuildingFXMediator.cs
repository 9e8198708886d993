/*
 * Keeps the effect at a building in step with the building's state. ApplyFX returns the earlier
 * effect to the pool, lets PlayFx choose a template from the state, and records what StartFx took
 * from the pool. Init has to run before ApplyFX, because the chosen effect is attached to the root
 * that Init stores. An effect started directly through PlayFx or StartFx is not recorded, so
 * neither ApplyFX nor OnDestroyed puts it back.
 */
using System.Numerics;
using Game.Assets;
using Game.Managers;
using Moxa.Engine;
using Shared.GameArea.Buildings;
using Shared.Platform.Logger;

namespace Game.Gameboard;

/// <summary>The effects at a building, such as dust while it is built. They are pooled.</summary>
public sealed class BuildingFXMediator : Component
{
    private readonly List<SceneObject> _activeFx = [];
    private Transform _fxRoot = null!;

    public void Init(Transform fxRoot) => _fxRoot = fxRoot;

    /// <param name="itemName">The path of the building's template. Some templates have effects of their own.</param>
    public void ApplyFX(BuildingState buildingState, string itemName)
    {
        foreach (var effect in _activeFx) GameManager.Instance.PoolManager.Put(effect);
        _activeFx.Clear();
        if (PlayFx(buildingState, itemName) is { } started) _activeFx.Add(started);
    }

    public SceneObject? PlayFx(BuildingState buildingState, string itemName)
    {
        var effects = GameManager.GameSettings.BuildingFxSettings.GetFXSettings(itemName);
        // The first match wins: a finished upgrade can have both IsConstructionCompleted and
        // IsUnderUpgrade set, and then gets BuildDoneFX.
        var template = buildingState switch
        {
            { IsConstructionCompleted: true } => effects.BuildDoneFX,
            { IsUnderConstruction: true } or { IsUnderUpgrade: true } => effects.UnderconstructionFX,
            { IsWorking: true, IsRuins: false } => effects.WorkingFX,
            _ => null,
        };
        return template is null ? null : StartFx(template, _fxRoot);
    }

    public SceneObject? StartFx(Template? template, Transform target)
    {
        if (template is null)
        {
            Log.Error($"{Object.Name} has no template for an effect.");
            return null;
        }
        var effect = GameManager.Instance.PoolManager.Get(template.Object);
        // A pooled effect can still have the place of its last use, so reset it under the new
        // parent before showing it.
        effect.Transform.SetParent(target, keepWorldPlace: false);
        (effect.Transform.LocalPosition, effect.Transform.LocalRotation, effect.Transform.LocalScale) =
            (Vector3.Zero, Quaternion.Identity, Vector3.One);
        effect.SetActive(true);
        return effect;
    }

    protected override void OnDestroyed()
    {
        // Pooled effects outlive the building.
        if (GameManager.Instance is { IsDestroying: false } game) foreach (var effect in _activeFx) game.PoolManager.Put(effect);
    }
}
