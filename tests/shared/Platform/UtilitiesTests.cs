/*
 * Checks the small helpers for compression, durations, versions, dates and JSON, mostly at their
 * edges. The tests share no state: each passes plain values in and compares what comes back.
 */
using System.IO.Compression;
using System.Text;
using Shared.Utilities;

namespace SharedTests.Platform;

public class UtilitiesTests
{
    [Theory]
    [InlineData(""), InlineData("meow"), InlineData(null)]
    public void Compression_returns_the_same_bytes(string? text)
    {
        // Null stands for a million letters, since an attribute can hold only constants.
        var data = Encoding.UTF8.GetBytes(text ?? new string('z', 1_000_000));
        var packed = CompressionUtils.Compress(data);
        Assert.Equal(data, CompressionUtils.Decompress(packed));
        // The framework's own reader must accept the packed bytes too, so they have to stay valid
        // gzip.
        using var standard = new GZipStream(new MemoryStream(packed), CompressionMode.Decompress);
        using var unpacked = new MemoryStream();
        standard.CopyTo(unpacked);
        Assert.Equal(data, unpacked.ToArray());
        Assert.NotEmpty(packed);
    }

    [Fact]
    public void Unpacking_stops_where_it_is_told_to()
    {
        Assert.Empty(CompressionUtils.Decompress([]));
        var packed = CompressionUtils.Compress(new byte[1000]);
        Assert.Equal(1000, CompressionUtils.Decompress(packed, 1000).Length);
        // The limit is inclusive: 1000 bytes fit into 1000 but not into 999.
        Assert.Throws<InvalidDataException>(() => CompressionUtils.Decompress(packed, 999));
        // Cuts after the first byte, in the middle and just before the end. A missing last byte
        // must be noticed too.
        foreach (var cut in new[] { 1, packed.Length / 2, packed.Length - 1 })
            Assert.Throws<InvalidDataException>(() => CompressionUtils.Decompress(packed[..cut]));
        Assert.Throws<InvalidDataException>(() => CompressionUtils.Decompress([1, 2, 3, 4]));
    }

    /// <summary>
    /// A number without a unit counts as milliseconds, so "500" is half a second. Spaces between
    /// parts are optional, and empty text is zero.
    /// </summary>
    [Theory]
    [InlineData("1d 2h 30m", "1.02:30:00"), InlineData("1d2h30m", "1.02:30:00"), InlineData("90s", "00:01:30")]
    [InlineData("500", "00:00:00.5"), InlineData("", "00:00:00")]
    public void Reads_durations(string text, string expected) =>
        Assert.Equal(TimeSpan.Parse(expected, null), TimeUtils.ParseTimeSpan(text));

    /// <summary>
    /// Where the message is null, only the type of the exception is checked.
    /// </summary>
    [Theory]
    [InlineData("2w", "Invalid time format: 2w"), InlineData("10ms", null), InlineData("h", null)]
    public void Refuses_other_durations(string text, string? message)
    {
        var error = Assert.Throws<FormatException>(() => TimeUtils.ParseTimeSpan(text));
        if (message is not null) Assert.Equal(message, error.Message);
    }

    /// <summary>
    /// Parts are compared as numbers, so 1.10 is above 1.9. A missing part ranks below a zero,
    /// which puts 1.2 under 1.2.0, and null ranks lowest.
    /// </summary>
    [Theory]
    [InlineData("1.10", "1.9", 1), InlineData("1.2", "1.2.0", -1), InlineData(null, "1.0", -1), InlineData("1.0", null, 1)]
    [InlineData(null, null, 0), InlineData("3.1", "3.1", 0)]
    public void Compares_versions(string? one, string? other, int expected)
    {
        Assert.Equal(expected, VersionUtils.Compare(one, other));
        Assert.Equal(expected < 0 ? other : one, VersionUtils.PickGreater(one, other));
    }

    [Fact]
    public void Counts_time_from_1970()
    {
        var almostTwo = DateTime.UnixEpoch.AddSeconds(1.9);
        Assert.Equal(1, almostTwo.ToUnixTimeSeconds());
        Assert.Equal(1900, almostTwo.ToLocalTime().ToUnixTimeMilliseconds());
        // Fractions are cut towards zero, so one tick before 1970 gives 0 and not -1.
        Assert.Equal(0, DateTime.UnixEpoch.AddTicks(-1).ToUnixTimeSeconds());
        Assert.Equal(almostTwo, TimeUtils.FromUnixTimeMillseconds(1900));
        Assert.Equal("2020-03-07 14:05:09.042", new DateTime(2020, 3, 7, 14, 5, 9, 42).ToShortDateTime());
        Assert.Equal(1, new DateTime(2021, 1, 4).GetWeekNumber());
        // A Thursday and the Sunday after it share a week across the new year; the Monday that
        // follows begins week 1.
        Assert.Equal(new DateTime(2020, 12, 31).GetWeekNumber(), new DateTime(2021, 1, 3).GetWeekNumber());
    }

    [Fact]
    public void A_difference_can_be_applied_again()
    {
        const string left = """{"cat":"Lucky","fish":[1,2,3]}""", right = """{"cat":"Lucky","fish":[1,3],"mood":"fine"}""";
        var patched = JsonUtils.Patch(left, JsonUtils.Diff(left, right));
        // Compare returns null when both texts agree, otherwise a text that names the difference.
        Assert.Null(JsonUtils.Compare(patched, right));
        Assert.Contains("mood", JsonUtils.Compare(left, right));
    }
}
