/*
 * Maps the moods, rarities and skill groups of cats to their pictures and colours. Each group of
 * settings is a list that is searched from the start, so the first of two entries with the same
 * name counts. Moods are found by enum value, but rarities and skill groups by text, which ties
 * their enum names to the design data. An unknown mood gives null, whereas an unknown rarity or
 * skill group gives the first entry of its list.
 */
using Moxa.Engine.Drawing;

namespace Game.Assets;

public enum CatMoodName { Sad, Normal, Happy, Superb }

/// <summary>
/// These names are compared as text, case included, so after a renaming the old name in the data
/// would silently get the default look.
/// </summary>
public enum CatRarityName { Locked, CatRarityCommon, CatRarityRare, CatRarityEpic, CatRarityLegendary, CatRarityMythic }

public enum CatSkillGroupName { Burglar, Breaker, Banker, Beholder, Fighter, Pathfinder }

/// <summary>How a mood looks.</summary>
public sealed record MoodSettings
{
    /// <summary>
    /// An entry that doesn't set this counts as Sad, the enum's zero value.
    /// </summary>
    public CatMoodName Name { get; init; }
    public Sprite? Icon { get; init; }
    public Sprite? ProgressIcon { get; init; }
    public string TextId { get; init; } = "";
    public Color Color1 { get; init; } = Color.Black;
    public Color Color2 { get; init; } = Color.Black;
}

public sealed record CatMoodSettings
{
    public IReadOnlyList<MoodSettings> Mood { get; init; } = [];
    public MoodSettings? GetVisual(CatMoodName mood) => Mood.FirstOrDefault(visual => visual.Name == mood);
}

/// <summary>How everything looks that belongs to a cat of one rarity.</summary>
public sealed record RaritySettings
{
    public CatRarityName Name { get; init; }
    public Color Color { get; init; } = Color.Black;
    public Sprite? CatBackgroundIcon { get; init; }
    public Sprite? LevelBackgroundIcon { get; init; }
    public Sprite? TokenProgressIcon { get; init; }
    public Sprite? HouseCollectionCardBackground { get; init; }
    public Sprite? AdventureTeamCardBackground { get; init; }
    public Sprite? AdventureSelectCardBackground { get; init; }
    public Sprite? CatFeedIcon { get; init; }
    public Sprite? CatFeedLevelIcon { get; init; }
    public Sprite? SpHeaderBkgSprite { get; init; }
    public Sprite? SpNameBkgSprite { get; init; }
    public Color SpRarityColor { get; init; } = Color.White;
}

public sealed record CatRaritySettings
{
    public IReadOnlyList<RaritySettings> Rarities { get; init; } = [];
    /// <summary>
    /// Throws if the list is empty, as it is initially. The order of the entries matters, because
    /// the first one is the fallback.
    /// </summary>
    public RaritySettings Default => Rarities[0];

    /// <summary>Finds a rarity by its name in the design data.</summary>
    public RaritySettings GetVisual(string? rarityName) =>
        Rarities.FirstOrDefault(visual => visual.Name.ToString() == rarityName) ?? Default;
}

/// <summary>How the skills of one group look.</summary>
public sealed record SkillSettings
{
    public CatSkillGroupName Name { get; init; }
    public Color Color { get; init; } = Color.Black;
    public Sprite? LevelBackgroundIcon { get; init; }
}

public sealed record CatSkillSettings
{
    /// <summary>
    /// Needs at least one entry before a lookup fails: "SkillGroup_Banker" finds Banker, but
    /// "Banker" alone or null leads to the first entry.
    /// </summary>
    public IReadOnlyList<SkillSettings> Skills { get; init; } = [];

    /// <summary>Finds a skill group by its name in the design data.</summary>
    public SkillSettings GetVisual(string? skillGroupName) =>
        Skills.FirstOrDefault(visual => $"SkillGroup_{visual.Name}" == skillGroupName) ?? Skills[0];
}
