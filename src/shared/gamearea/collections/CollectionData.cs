/*
 * Holds the design data of a collection. Collection compares Items with the models unlocked in the
 * town before it gives the Reward.
 */
using Game.Protobuf;
using Shared.Assets;
using Shared.GameArea.Rewards;
using Shared.Models;
using Shared.Requirements;

namespace Shared.GameArea.Collections;

[ProtoContract(103)]
public class CollectionData : Model
{
    [ProtoMember(1)] public string Name { get; set; }
    [ProtoMember(2)] public TextId TitleId { get; private set; }
    [ProtoMember(3)] public TextId DescriptionId { get; private set; }
    [ProtoMember(4)] public SpriteRef Icon { get; private set; }
    /// <summary>
    /// List each model once, because Collection compares this length with a set of distinct models.
    /// </summary>
    [ProtoMember(5)] private Model[]? _items;
    [ProtoMember(6)] public Reward? Reward { get; private set; }
    [ProtoMember(7)] public TextId BonusDescriptionId { get; private set; }
    [ProtoMember(8)] private Requirement[]? _requirements;

    /// <summary>
    /// Null reads as empty, and an empty collection counts as complete, since 0 equals 0.
    /// </summary>
    public IReadOnlyList<Model> Items => _items ?? [];
    public IReadOnlyList<Requirement> Requirements => _requirements ?? [];
}
