using Game.Protobuf;
using Shared.Assets;
using Shared.GameArea.Items;
using Shared.Models;

namespace Shared.GameArea.Area;

/// <summary>A part of the land that can be unlocked. The expansion after it has the next id.</summary>
[ProtoContract(199)]
public class ExpansionData : Model
{
    [ProtoMember(1)] public string Name { get; set; }
    [ProtoMember(2)] public byte ExpansionId { get; private set; }
    [ProtoMember(3)] public bool StartUnlocked { get; private set; }
    [ProtoMember(5)] public AssetRef DarknessPrefab { get; private set; }

    /// <summary>The item that treasure hunts have to find before the expansion can be unlocked.</summary>
    [ProtoMember(6)] public Item? UnlockItem { get; private set; }
    [ProtoMember(7)] public int UnlockAmount { get; private set; }
}
