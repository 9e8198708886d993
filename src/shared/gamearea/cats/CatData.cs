/*
 * Gathers what is the same for every cat of one kind, while Cat holds what changes during play.
 * Summon reads the price, reward and requirements from here, CatBehaviour reads the actions, and
 * the rarity leads to the level data.
 */
using Game.Protobuf;
using Shared.Assets;
using Shared.GameArea.Items;
using Shared.GameArea.Rewards;
using Shared.Models;
using Shared.Requirements;

namespace Shared.GameArea.Cats;

/// <summary>The design data of a cat.</summary>
[ProtoContract(112)]
public class CatData : Model
{
    /// <summary>
    /// CatsManager.GetCatCount compares cats by this name, so two entries with the same name would
    /// be counted together.
    /// </summary>
    [ProtoMember(1)] public string Name { get; set; }
    [ProtoMember(2)] public TextId TitleID { get; private set; }
    [ProtoMember(3)] public TextId DescriptionID { get; private set; }
    [ProtoMember(4)] public AssetRef Prefab { get; private set; }
    [ProtoMember(5)] public SpriteRef Icon { get; private set; }
    [ProtoMember(6)] public CatBehaviourData Behaviour { get; private set; }

    /// <summary>The number of tokens that the player needs to summon the cat. The token's item also identifies the cat.</summary>
    [ProtoMember(8)] public ItemAmount Purchase { get; private set; }
    /// <summary>
    /// Generated by Summon as a daily reward and added to the inventory after the price is removed.
    /// </summary>
    [ProtoMember(9)] public Reward PurchaseReward { get; private set; }
    [ProtoMember(10)] public Requirement[]? Requirements { get; private set; }
    [ProtoMember(11)] public CatRaceModel Race { get; private set; }
    /// <summary>
    /// Supplies the starting points for the cat's levels and its skill levels.
    /// </summary>
    [ProtoMember(12)] public CatRarityData Rarity { get; private set; }
    [ProtoMember(14)] private CatMinigameData[]? _minigames;
    [ProtoMember(15)] public int PreviewScaleX100 { get; private set; }
    [ProtoMember(16)] public OfferType OfferType { get; private set; }
    /// <summary>
    /// The speeds are integers scaled by 10, as their names say: 15 stands for 1.5.
    /// </summary>
    [ProtoMember(17)] public int WalkSpeedX10 { get; private set; }
    [ProtoMember(18)] public int RunSpeedX10 { get; private set; }
    [ProtoMember(19)] public int FastRunSpeedX10 { get; private set; }
    [ProtoMember(20)] public int TokenLvlDifficulty { get; private set; }
    [ProtoMember(21)] public Item? LoyaltyItem { get; private set; }
    [ProtoMember(22)] public int ThTokenWeight { get; private set; }
    [ProtoMember(23)] public BuildingItem House { get; private set; }
    [ProtoMember(25)] private SkillInfo[]? _skillInfos;
    [ProtoMember(26)] public CatClassModel ClassModel { get; private set; }
    /// <summary>
    /// Decides which bonus column of CatLevelData.GetBonus applies, and in which group
    /// CatsManager.GetCats finds the cat.
    /// </summary>
    [ProtoMember(27)] public ProfessionType Profession { get; private set; }

    /// <summary>
    /// The array can be null, so an empty list takes its place and callers can loop without a
    /// check.
    /// </summary>
    public IReadOnlyList<CatMinigameData> Minigames => _minigames ?? [];
    public IReadOnlyList<SkillInfo> SkillInfos => _skillInfos ?? [];
}
