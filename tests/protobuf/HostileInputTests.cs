/*
 * Feeds cut, altered, deeply nested and malformed bytes to the deserializer, and checks which
 * exception comes out. Each test calls Read, which returns the exception instead of throwing it,
 * or null if the bytes could be read.
 */
using Game.Protobuf;
using Shared.GameArea;
using Shared.Player;

namespace ProtobufTests;

/// <summary>Bytes may come from damaged files and from attackers. The worst that may happen is an ordinary exception.</summary>
public class HostileInputTests
{
    private static readonly TypeModel _model = ProtoSerializer.Instance.TypeModel;

    [Fact]
    public void A_state_that_is_cut_or_damaged_anywhere_is_an_ordinary_error()
    {
        var bytes = _model.Serialize(new Samples().Make(typeof(PlayerState)));
        // The fixed seed repeats the same damage in each run.
        var dice = new Random(1);
        for (var length = 0; length < bytes.Length; length++)
        {
            // A cut may fall between two fields and leave a readable state, so null is accepted
            // too.
            if (Read(typeof(PlayerState), bytes[..length]) is { } cut) Assert.IsType<InvalidDataException>(cut);

            var damaged = bytes.ToArray();
            for (var i = 0; i < 3; i++) damaged[dice.Next(bytes.Length)] = (byte)dice.Next(256);
            var error = Read(typeof(PlayerState), damaged);
            Assert.False(error is NullReferenceException or IndexOutOfRangeException or OutOfMemoryException, error?.ToString());
        }
    }

    /// <summary>A museum can show a building, which can be a museum again, so messages can be nested without end.</summary>
    [Theory]
    [InlineData(new byte[] { 0xB2, 0x06, 0x2A, 0xCA, 0x06, 0x0A }, new[] { 2, 1, 2, 1 })]
    [InlineData(new byte[] { 0x93, 0x03 }, new int[0])]
    public void A_megabyte_of_messages_in_messages_ends_in_an_ordinary_error(byte[] tags, int[] lengthsAfter)
    {
        var bytes = new List<byte>();
        while (bytes.Count < 1_000_000)
        {
            var next = 0;
            if (lengthsAfter.Length == 0) bytes.AddRange(tags);
            // The lengths 2, 1, 2, 1 split the six tag bytes into four pieces, each followed by a
            // message length. Without lengths, the tags are just repeated.
            foreach (var size in lengthsAfter)
            {
                bytes.AddRange(tags.AsSpan(next, size));
                next += size;
                // The message reaches from behind its own three length bytes to the end of the
                // 1,100,000 bytes, so it encloses all that follows.
                var rest = 1_100_000 - bytes.Count - 3;
                // Writes seven bits per byte, the lowest first. The rest is between about 100,000
                // and 1,100,000, so the third byte is between 6 and 67 and needs no continuation
                // bit.
                bytes.AddRange([(byte)(rest | 0x80), (byte)(rest >> 7 | 0x80), (byte)(rest >> 14)]);
            }
        }
        // Fills the data up to the end that the lengths announce, so that none of them points
        // beyond it.
        bytes.AddRange(new byte[1_100_000 - bytes.Count]);
        Assert.Contains("nests more than 100",
            Assert.IsType<InvalidDataException>(Read(typeof(GameAreaUnit), [.. bytes])).Message, StringComparison.Ordinal);
    }

    [Theory]
    [InlineData("0A FF FF FF FF 07")]     // two gigabytes of text
    [InlineData("0A FF FF FF FF FF FF FF FF FF 01")]
    [InlineData("08 FF FF FF FF FF FF FF FF FF FF 01")]
    [InlineData("00 00")]
    [InlineData("7E")]
    public void Lengths_and_numbers_are_validated(string bytes) =>
        Assert.IsType<InvalidDataException>(Read(typeof(SavedBlob), Convert.FromHexString(bytes.Replace(" ", ""))));

    [Fact]
    public void Unknown_types_are_named()
    {
        Assert.Equal("Could not resolve type: Shared.GameArea.Cats.Cat+Summon",
            Assert.Throws<ArgumentException>(() => ProtoSerializer.Instance.ResolveType("Shared.GameArea.Cats.Cat+Summon")).Message);
        Assert.Equal("Invalid key value: -1", Read(typeof(string), [8, 1])?.Message);
    }

    /// <summary>
    /// The key is looked up inside the recorded call, so an exception from there is returned as
    /// well.
    /// </summary>
    private static Exception? Read(Type type, byte[] bytes) => Record.Exception(
        () => _model.Deserialize(_model.GetKeyImpl(type), null, new ProtoReader(bytes, bytes.Length, new EverythingContext())));
}
