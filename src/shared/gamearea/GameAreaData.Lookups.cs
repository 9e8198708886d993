/*
 * Turns the arrays of the design data into lists and dictionaries that the rules can query.
 * GetUnlocks and GetRequirement answer from dictionaries that Initialize builds, which a town
 * calls before it creates its components; until then they find nothing. Things, LoyaltyItems and
 * GetCatByToken build their result on first use instead. Nothing here refreshes a finished result,
 * so a later change of the arrays wouldn't show.
 */
using Shared.Ads;
using Shared.GameArea.Area;
using Shared.GameArea.Cats;
using Shared.GameArea.Cats.Minigame;
using Shared.GameArea.Collections;
using Shared.GameArea.Dialogs;
using Shared.GameArea.Items;
using Shared.Platform.Logger;
using Shared.Requirements;
using Shared.Utilities;

namespace Shared.GameArea;

/// <content>Lookups, which are calculated from the data once.</content>
public partial class GameAreaData
{
    /// <summary>
    /// Also tells Initialize whether it has run. It is assigned last there, so if an earlier step
    /// throws, the next call starts over.
    /// </summary>
    private Dictionary<BuildingUpgradeData, List<UnlockData>>? _unlocksLookup;
    private Dictionary<string, Requirement> _requirementsLookup = [];
    private Dictionary<Item, CatData>? _tokenToCatLookup;
    private CurrencyItem[]? _things;
    private HashSet<Item?>? _loyaltyItems;

    public IReadOnlyList<CollectionData> Collections => _collections ?? [];
    public IReadOnlyList<ExpansionData> Expansions => _expansions ?? [];
    public IReadOnlyList<MinigameData> Minigames => _minigames ?? [];
    public IReadOnlyList<DialogModel> DialogModels => _dialogModels ?? [];
    public IReadOnlyList<CatRaceModel> RaceModels => _raceModels ?? [];
    public IReadOnlyList<AdsConfig> AdsConfigs => _adsConfigs ?? [];

    /// <summary>The items that the warehouse stores.</summary>
    public IReadOnlyList<CurrencyItem> Things => _things ??= Array.FindAll(Currencies, item => item.ItemCategory == ItemCategory.Things);

    /// <summary>The favourite items of all cats.</summary>
    public IReadOnlySet<Item?> LoyaltyItems => _loyaltyItems ??= [.. Cats.Select(cat => cat.LoyaltyItem)];

    /// <summary>Returns everything that a level of a building unlocks.</summary>
    public IReadOnlyList<UnlockData> GetUnlocks(BuildingUpgradeData upgradeModel) =>
        _unlocksLookup?.GetValueOrDefault(upgradeModel) ?? [];

    public Requirement? GetRequirement(string name) => _requirementsLookup.GetValueOrDefault(name);

    public CatData? GetCatByToken(Item token)
    {
        if (_tokenToCatLookup is null)
        {
            var lookup = new Dictionary<Item, CatData>();
            // Cats without a purchase item are left out. If two cats share a token, the later one
            // in the array wins.
            foreach (var cat in Cats)
                if (cat.Purchase?.Item is { } item) lookup[item] = cat;
            _tokenToCatLookup = lookup;
        }
        return _tokenToCatLookup.GetValueOrDefault(token);
    }

    /// <summary>Creates the lookups. Every town calls this, but only the first call does something.</summary>
    internal void Initialize()
    {
        if (_unlocksLookup is not null) return;
        // Throws if two requirements have the same name, and the town that is being loaded fails
        // with it.
        _requirementsLookup = (_requirements ?? []).ToDictionary(requirement => requirement.Name);
        _unlocksLookup = CreateUnlockLookup();
    }

    /// <summary>The unlocks of the design data, plus one for each building level that another building's upgrade requires.</summary>
    private Dictionary<BuildingUpgradeData, List<UnlockData>> CreateUnlockLookup()
    {
        var lookup = new Dictionary<BuildingUpgradeData, List<UnlockData>>();
        foreach (var unlock in _unlocks ?? [])
        {
            // The source becomes the dictionary's key, which can't be null, so an unlock without
            // one is logged and skipped.
            if (unlock.FeatureSource is not null) Add(unlock);
            else Log.Error($"Unlock ({unlock.Name}) belongs to no level of a building.");
        }
        foreach (var building in Buildings ?? [])
        {
            foreach (var upgrade in building.InitialState?.Chain() ?? [])
            {
                // Turns the requirement around: if level 2 of a bakery needs a mill of level 3,
                // then level 3 of the mill unlocks level 2 of the bakery.
                foreach (var requirement in upgrade.Requirements.GetRequirements<HaveBuildingRequirement>())
                {
                    // There is no source if the requirement names no building or no upgrade is
                    // found for its level. That is only logged, so the other unlocks still work.
                    if (requirement.BuildingModel?.GetUpgradeForLevel(requirement.BuildingLevel) is { } source) Add(new(source, building, upgrade));
                    else Log.Error($"Incorrect requirement: ({requirement.Name}) for ({building.Name}:{upgrade.Level}) ");
                }
            }
        }
        return lookup;

        void Add(UnlockData unlock) => lookup.AddToList(unlock.FeatureSource, unlock);
    }
}
