/*
 * Keeps two flags for the museum: one for collections whose size differs from the size last
 * stored, and one for cats that can be summoned. Setup computes both and then listens to the
 * inventory, where a change of tokens refreshes the cat flag. SetCollectionShown stores a
 * collection's size and refreshes the other flag. Both flags are stored results, so they don't
 * follow other changes by themselves.
 */
using Game.Managers;
using Shared.GameArea;
using Shared.GameArea.Buildings;
using Shared.GameArea.Cats;
using Shared.GameArea.Collections;
using Shared.GameArea.Items;

namespace Game.Gameboard;

/// <summary>The museum. It remembers, on this device, which of its collections the player has seen, and how large they were then.</summary>
public sealed class MuseumObject : BuildingObject
{
    private SpecializationMuseum? _spec;

    public static MuseumObject? InTown => GameManager.GameArea.Buildings.Museum.GetObject() as MuseumObject;

    /// <summary>
    /// Empty while there is no specialization, so that the searches below find nothing instead of
    /// failing.
    /// </summary>
    public IReadOnlyList<Collection> Collections => _spec?.Collections ?? [];
    public bool HasChangesInCollections { get; set; }
    public bool HasCatToSummon { get; set; }

    public bool HasActiveReward => Collections.Any(collection => collection.CanBeRewarded);

    public override void Setup(GameAreaObject area, Building unit)
    {
        _spec = unit.GetSpecialization<SpecializationMuseum>();
        base.Setup(area, unit);
        HasChangesInCollections = IsAnyCollectionChanged();
        HasCatToSummon = IsAnyCatCanBeSummoned();
        var inventory = area.GameArea.Inventory;
        Listen(() => inventory.ItemAdded += HandleItemChanged, () => inventory.ItemAdded -= HandleItemChanged);
        Listen(() => inventory.ItemRemoved += HandleItemChanged, () => inventory.ItemRemoved -= HandleItemChanged);
    }

    public bool IsCollectionShown(Collection collection) => SeenCount(collection) > 0;
    /// <summary>
    /// With 6 items now, a stored 5 counts as changed, and so does a stored 7. A collection that
    /// was never shown reads as 0, so a single item makes it changed.
    /// </summary>
    public bool IsCollectionChanged(Collection collection) => SeenCount(collection) != collection.Data.Items.Count;

    /// <summary>
    /// Collections whose requirements aren't met don't raise the flag, even if their size has
    /// changed.
    /// </summary>
    public bool IsAnyCollectionChanged() =>
        Collections.Any(collection => Area.GameArea.CheckRequirements(collection.Data.Requirements) && IsCollectionChanged(collection));

    public void SetCollectionShown(Collection collection)
    {
        if (!IsCollectionChanged(collection)) return;
        World.Preferences.Set(SeenCountKey(collection), collection.Data.Items.Count);
        // Has to follow the write, because it reads the stored sizes again. The flag stays true
        // while another available collection is still changed.
        HasChangesInCollections = IsAnyCollectionChanged();
    }

    public bool IsAnyCatCanBeSummoned() => Collections.Any(IsAnyCatCanBeSummoned);
    public bool IsAnyCatCanBeSummoned(Collection collection) => collection.Data.Items.OfType<CatData>().Any(Area.GameArea.CatCanBeSummoned);

    public void HandleItemChanged(ItemAmount itemAmount, ItemSource source)
    {
        if (itemAmount.Item?.ItemCategory == ItemCategory.Token) HasCatToSummon = IsAnyCatCanBeSummoned();
    }

    /// <summary>
    /// The name is part of the key, so a renamed collection reads as 0 and counts as never shown.
    /// </summary>
    private static string SeenCountKey(Collection collection) => $"{collection.Data.Name}AmountModels";

    private int SeenCount(Collection collection) => World.Preferences.Get(SeenCountKey(collection), 0);
}
