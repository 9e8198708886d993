using Game.Protobuf;
using Shared.Assets;
using Shared.GameArea.Items;
using Shared.Models;

namespace Shared.GameArea;

/// <summary>Something that a level of a building unlocks. The building's upgrade screen lists it.</summary>
[ProtoContract(224)]
public class UnlockData : Model
{
    public const string UnlockBuildingUpgradeId = "ui.bupgrade.v.requirement";

    public UnlockData()
    {
    }

    /// <summary>Creates an unlock from a requirement: <paramref name="featureSource"/> unlocks a level of another building.</summary>
    public UnlockData(BuildingUpgradeData featureSource, BuildingItem buildingUnit, BuildingUpgradeData buildingUpgradeData)
    {
        FeatureSource = featureSource;
        Building = buildingUnit;
        Icon = buildingUnit.Icon;
        TextParams = buildingUpgradeData == buildingUnit.InitialState
            ? TextParams.Format(buildingUnit.TitleID.Key)
            : TextParams.Format(UnlockBuildingUpgradeId, "id_building", buildingUnit.TitleID, "level", buildingUpgradeData.Level);
    }

    [ProtoMember(1)] public string Name { get; set; }
    [ProtoMember(2)] public BuildingUpgradeData FeatureSource { get; private set; }
    [ProtoMember(3)] public SpriteRef Icon { get; private set; }
    [ProtoMember(4)] public TextId DescriptionId { get; private set; }

    /// <summary>
    /// Whether the unlock comes from a requirement of another building. Its text is then in <see cref="TextParams"/> and not in
    /// <see cref="DescriptionId"/>.
    /// </summary>
    public bool IsLocal => Building is not null;

    /// <summary>The building that is unlocked or upgraded. Null unless <see cref="IsLocal"/>.</summary>
    public BuildingItem? Building { get; }
    public TextParams TextParams { get; }
}
