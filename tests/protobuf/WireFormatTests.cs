/*
 * Pins both formats to fixed examples, each a type with its bytes in hexadecimal and the JSON of
 * the same object. The single test crosses over: it reads the JSON and writes bytes, then reads
 * the bytes and writes JSON. A mistake that reading and writing of one format have in common,
 * which a round trip would hide, therefore still shows against the fixed text of the other.
 */
using Game.Protobuf;
using Shared.App.Features.Game.Model.Rpc;
using Shared.App.Model;
using Shared.Assets;
using Shared.Game.Commands;
using Shared.GameArea;
using Shared.GameArea.Area;
using Shared.GameArea.Buildings;
using Shared.GameArea.Commands;
using Shared.Models;
using Shared.Player;

namespace ProtobufTests;

/// <summary>The exact bytes and JSON of saved games and messages. Other versions of the game read them, so they never change.</summary>
public class WireFormatTests
{
    /// <summary>
    /// Used for AreaLoaded and for its base Command, because the result must not depend on which of
    /// the two is requested.
    /// </summary>
    private const string AreaLoadedJson =
        """{"__classType":"Shared.GameArea.Commands.AreaLoaded","GameAreaTime":"0001-01-01 00:00:00Z","SequenceNumber":"5"}""";

    [Theory]
    [InlineData(typeof(AreaLoaded), "B2 06 00 10 00 18 05", AreaLoadedJson)]
    [InlineData(typeof(Command), "B2 06 00 10 00 18 05", AreaLoadedJson)]
    [InlineData(typeof(Building.Manipulate), "D2 0C 08 08 0C 12 02 10 05 18 01 10 00 18 04",
        """{"__classType":"Shared.GameArea.Buildings.Building+Manipulate","_unitId":"12","_position":{"X":0,"Y":5},"GameAreaTime":"0001-01-01 00:00:00Z","_rotation":"Rotate90","SequenceNumber":"4"}""")]
    [InlineData(typeof(ExecuteBatchCall),
        "0A 37 0A 2E 0A 07 B2 06 00 10 00 18 05 12 23 53 68 61 72 65 64 2E 47 61 6D 65 41 72 65 61 2E 43 6F 6D 6D 61 6E 64 73 2E 41 72 65 61 4C 6F 61 64 65 64 12 05 31 2E 32 2E 33",
        """{"CommandBatch":{"Commands":[{"Data":"sgYAEAAYBQ==","Type":"Shared.GameArea.Commands.AreaLoaded"}],"ModelVersion":"1.2.3"}}""")]
    [InlineData(typeof(SavedBlob), "0A 03 01 02 03 10 01 22 03 31 2E 30", """{"Data":"AQID","IsCompressed":true,"ModelVersion":"1.0"}""")]
    [InlineData(typeof(ExpansionData), "10 FF 01 2A 00", """{"ExpansionId":255,"StartUnlocked":false,"DarknessPrefab":{},"UnlockAmount":0}""")]
    [InlineData(typeof(TextId), "0A 01 61 12 07 08 96 01 20 80 80 08", """{"Key":"a","Count":"1.50"}""")]
    [InlineData(typeof(TextId), "12 0D 08 0F 20 80 80 84 80 F8 FF FF FF FF 01", """{"Count":"-1.5"}""")]
    [InlineData(typeof(GridPosition), "08 FF FF FF FF FF FF FF FF FF 01", """{"X":-1,"Y":0}""")]
    [InlineData(typeof(LocalState), "18 00", """{"_catLocalStates":[],"AllowPushNotifications":false,"NotificationsCounter":0,"PendingCommands":[]}""")]
    [InlineData(typeof(PlayerCredentials), "0A 02 75 31 1A 03 6B 2B 2F", """{"UserId":"u1","Account":"Facebook","Keys":"k+/"}""")]
    public void Both_formats_are_unchanged(Type type, string bytes, string json)
    {
        // None of these types needs a context, so null is passed. Members with a default value can
        // be missing in the bytes and yet appear in the JSON: Y of the position -1, 0 is one.
        var fromJson = ProtoSerializer.Instance.DeserializerFromJson(json, null, type, null)!;
        // BitConverter puts dashes between the bytes, and the examples have spaces.
        Assert.Equal(bytes, BitConverter.ToString(ProtoSerializer.Instance.Serialize(fromJson)).Replace('-', ' '));

        // FromHexString doesn't accept spaces, so they are removed first.
        var fromBytes = ProtoSerializer.Instance.Deserialize(Convert.FromHexString(bytes.Replace(" ", "")), null, type, null)!;
        Assert.Equal(json, ProtoSerializer.Instance.SerializeAsJson(fromBytes));
    }
}
