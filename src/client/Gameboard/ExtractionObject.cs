using Game.Managers;
using Game.Sound;
using Moxa.Engine;
using Shared.GameArea.Buildings;

namespace Game.Gameboard;

/// <summary>A building that makes something to collect.</summary>
public sealed class ExtractionObject : BuildingObject
{
    private SpecializationExtraction? _specialization;

    [SceneField] public AudioClipGroup? OnCollectClipGroup { get; private set; }

    public override void Setup(GameAreaObject area, Building unit)
    {
        _specialization = unit.GetSpecialization<SpecializationExtraction>();
        base.Setup(area, unit);
    }

    /// <param name="force">Collect even a little.</param>
    public void OnExtractionClick(bool force)
    {
        if (_specialization is null || Unit is null || (!force && !_specialization.CanShowNotification)) return;
        var resource = _specialization.GetExtractedResource();
        if (resource is not { Amount: > 0, Item: { } item } || !Area.GameArea.Inventory.CanAddItem(item)) return;
        var collected = GameManager.Instance.StateProcessor.Update(new SpecializationExtraction.Collect(Unit));
        if (collected is not null) SoundManager.Instance?.PlayClipGroup(OnCollectClipGroup, Transform);
    }
}
