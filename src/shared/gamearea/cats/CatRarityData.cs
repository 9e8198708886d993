/*
 * Combines how a rarity looks, with its color and icons, and how its cats progress.
 */
using Game.Protobuf;
using Shared.Assets;
using Shared.Models;

namespace Shared.GameArea.Cats;

[ProtoContract(118)]
public class CatRarityData : Model
{
    [ProtoMember(1)] public int Id { get; set; }
    [ProtoMember(2)] public string Name { get; set; }
    [ProtoMember(3)] public TextId TitleID { get; private set; }
    [ProtoMember(4)] public TextId DescriptionID { get; private set; }
    [ProtoMember(5)] public IntColor Color { get; private set; }
    /// <summary>
    /// Entry into the level chain, continued through CatLevelData.Next. Changing it affects all
    /// cats of this rarity.
    /// </summary>
    [ProtoMember(6)] public CatLevelData StartLevel { get; private set; }
    [ProtoMember(7)] public SpriteRef CircleIcon { get; private set; }
    [ProtoMember(8)] public SpriteRef LevelIcon { get; private set; }
    /// <summary>
    /// Entry into the separate chain of skill levels.
    /// </summary>
    [ProtoMember(9)] public CatSkillLevelData StartSkillLevel { get; private set; }
}
