/*
 * Reads hand-written JSON with the shared ProtoSerializer and checks either the object that comes
 * out or the exception and its message. The theories cover tolerant input, refused tokens, numbers
 * and flag lists, each on a small model type. The last test goes the other way: it fills whole
 * samples, writes them as JSON and bytes, and repeats this under a foreign culture and time zone.
 * Those two settings outlive a single call, so that test has to put them back.
 */
using System.Globalization;
using Game.Protobuf;
using Shared.App.Model;
using Shared.GameArea;
using Shared.GameArea.Cats.Minigame;
using Shared.GameArea.Quests;
using Shared.GameEvents.ThEvent;
using Shared.IAP;

namespace ProtobufTests;

public class JsonTests
{
    private static readonly ProtoSerializer _serializer = ProtoSerializer.Instance;

    [Theory]
    [InlineData("", 0, 0)]
    [InlineData("{", 0, 0)]
    [InlineData("""{"X":7,"Y":""", 7, 0)]
    [InlineData("""{"Y":2,"x":5,"X":1} and more""", 1, 2)]
    [InlineData("""{"X":" 12 ","Unknown":{"a":[1,{"b":[]}],"X":9},"Y":12.0}""", 12, 12)]
    [InlineData("""{"X":2.5,"Y":3.5}""", 2, 4)]
    [InlineData("""{"X":null,"Y":true}""", 0, 1)]
    [InlineData("""{"X":1,"__classType":"Shared.GameArea.GridPosition","X":3}""", 3, 0)]
    public void Reading_tolerates_truncated_text_unknown_fields_and_other_types(string json, int x, int y)
    {
        // Members that the text doesn't reach keep their default, so {"X":7,"Y": gives (7, 0). A
        // fraction goes to the nearest integer and a half to the even one: 2.5 becomes 2 and 3.5
        // becomes 4. Null counts as 0 and true as 1.
        var position = _serializer.DeserializerFromJson<GridPosition>(json);
        Assert.Equal((x, y), (position.X, position.Y));
    }

    [Theory]
    [InlineData("5", "Unexpected token type: Integer")]
    [InlineData("1.5", "Unexpected token type: Float")]
    [InlineData("true", "Unexpected token type: Boolean")]
    [InlineData("null", "Unexpected token type: Null")]
    [InlineData("\"x\"", "Unexpected token type: String")]
    [InlineData("[1]", "Unexpected token type: StartArray")]
    [InlineData("""{"Requirements":{}}""", "Unexpected token type: StartObject")]
    [InlineData("""{"Lifetime":[]}""", "Unexpected token type: StartArray")]
    [InlineData("""{"__classType":"Shared.GameArea.Cats.Cat+Summon"}""", "Invalid class type: Shared.GameArea.Cats.Cat+Summon")]
    [InlineData("""{"__classType":null}""", "Invalid class type: ")]
    public void Unexpected_tokens_and_types_are_reported(string json, string message) =>
        Assert.Equal(message, Assert.Throws<InvalidDataException>(() => _serializer.DeserializerFromJson<MinigameData>(json)).Message);

    /// <summary>
    /// 2147483648 is int.MaxValue + 1. A quoted number has to be a plain integer: "1e3" is a format
    /// error, although spaces around the digits, as in " 12 ", are accepted.
    /// </summary>
    [Theory]
    [InlineData("""{"X":2147483648}""", typeof(OverflowException))]
    [InlineData("""{"X":"1e3"}""", typeof(FormatException))]
    public void Numbers_out_of_range_are_errors(string json, Type error) =>
        Assert.Throws(error, () => _serializer.DeserializerFromJson<GridPosition>(json));

    /// <summary>
    /// The value 127 has seven bits but gives eight names, so a name that combines several bits is
    /// listed beside its parts. 255 adds bit 128, and with it Generated.
    /// </summary>
    [Theory]
    [InlineData(0, """[]""")]
    [InlineData(127, """["Sunday","Monday","Tuesday","Wednesday","Thursday","Friday","Saturday","Daily"]""")]
    [InlineData(255, """["Sunday","Monday","Tuesday","Wednesday","Thursday","Friday","Saturday","Daily","Generated"]""")]
    public void Flags_are_lists_of_names(int days, string names)
    {
        var quest = _serializer.DeserializerFromJson<QuestData>($$"""{"Activation":{{names}}}""");
        Assert.Equal((QuestActivation)days, quest.Activation);
        // Other members of the quest are written too, so the list is searched for within the text.
        Assert.Contains($"\"Activation\":{names}", _serializer.SerializeAsJson(quest), StringComparison.Ordinal);
    }

    [Theory]
    [InlineData("de-DE", "Pacific/Auckland")]
    [InlineData("ar-SA", "America/New_York")]
    [InlineData("th-TH", "Asia/Kolkata")]
    public void The_text_is_the_same_in_every_culture(string culture, string timeZone)
    {
        var (home, homeTime) = (CultureInfo.CurrentCulture, Environment.GetEnvironmentVariable("TZ"));
        try
        {
            foreach (var type in new[] { typeof(PlayerCredentials), typeof(IAPData), typeof(ThEventModel) })
            {
                var sample = new Samples().Make(type);
                var (json, bytes) = (_serializer.SerializeAsJson(sample), _serializer.Serialize(sample));
                CultureInfo.CurrentCulture = new CultureInfo(culture);
                Environment.SetEnvironmentVariable("TZ", timeZone);
                // TimeZoneInfo caches the local zone, so a changed TZ has no effect until the
                // cache is cleared.
                TimeZoneInfo.ClearCachedData();

                Assert.Equal(json, _serializer.SerializeAsJson(sample));
                // The type is known only at run time, which calls for the overload with a Type.
                // EverythingContext supplies an object for every reference, so the bytes can be
                // compared in full.
                Assert.Equal(bytes, _serializer.Serialize(_serializer.DeserializerFromJson(json, null, type, new EverythingContext())!));
            }
        }
        finally
        {
            // The time zone belongs to the whole process and would leak into other tests if an
            // assertion failed before it was restored.
            CultureInfo.CurrentCulture = home;
            Environment.SetEnvironmentVariable("TZ", homeTime);
            TimeZoneInfo.ClearCachedData();
        }
    }
}
