/*
 * Checks how RPC messages are turned into three byte parts and back: an id, the compressed name of
 * the type and a body. Most tests encode a message and pass the parts straight to decoding through
 * Arrive, without a connection. One starts from a fixed frame instead, and the last covers the
 * parsing of environment names.
 */
using Shared.App;
using Shared.App.Features.Game.Model.Rpc;
using Shared.App.Model;
using Shared.App.Rpc;
using Shared.Platform.Network;
using Shared.Platform.Service.Protocol;
using Shared.Utilities;

namespace SharedTests.Platform;

public class RpcMessageTests
{
    private readonly ServiceProtocol _protocol = new(new RpcMessageFormat(), new RpcResponseFilter.Client());

    [Fact]
    public void Reads_what_other_clients_write()
    {
        // A fixed frame catches a change of format made to encoding and decoding alike, which a
        // round trip would miss.
        var frame = Convert.FromHexString("080000000100000000000000430000001F8B08000000000000030BCE482C4A4DD1732C28D0734B4D2C292D4A2DD6734FCC4DD5F3CD4F49CDD10B2A48D6734F2D092E492C49754ECCC90100B8BDB8CE2F000000140000001F8B080000000000000303000000000000000000");
        var reader = new MessageReader(3);
        // The frame is copied in one go, so the reader's first free space must be large enough for
        // all of it.
        frame.CopyTo(reader.GetFreeSpace());
        reader.Add(frame.Length);
        var (id, message) = _protocol.Decode(reader.TryRead()!);
        Assert.Equal(1, id);
        Assert.IsType<GetStateCall>(message);
    }

    [Fact]
    public void A_message_is_named_by_its_declared_type_and_none_arrives_as_an_empty_one()
    {
        // A null has no runtime type, so the name must come from the type argument. The body stays
        // empty, and decoding makes an instance with nothing set.
        var parts = _protocol.Encode<RpcHandshake?>(null, 5);
        Assert.Equal([5, 0, 0, 0, 0, 0, 0, 0], parts[0]);
        Assert.Equal("Shared.App.Rpc.RpcHandshake"u8.ToArray(), CompressionUtils.Decompress(parts[1]));
        Assert.Empty(parts[2]);
        Assert.Null(Assert.IsType<RpcHandshake>(Arrive(parts)).Progress);
    }

    [Fact]
    public void A_handshake_says_who_calls()
    {
        var credentials = new PlayerCredentials("u1", PlayerAccount.Google, "k");
        // The version given with a Google account arrives as the Android version and leaves the
        // iOS one null. The comparisons need value equality, as decoding creates new objects.
        var game = (RpcHandshake)Arrive(_protocol.Encode(new RpcHandshake(credentials.Progress("cat-1"), new Version(1, 4, 2)), 0));
        Assert.Equal((credentials.Progress("cat-1"), null, new Version(1, 4, 2), null),
            (game.Progress, game.Credentials, game.AndroidVersion, game.IosVersion));
        var account = (RpcHandshake)Arrive(_protocol.Encode(new RpcHandshake(credentials), 0));
        Assert.Equal((null, credentials, null), (account.Progress, account.Credentials, account.AndroidVersion));
        // The text form shows the account and the id but not the third value, "k".
        Assert.Equal(("46u1", "Google u1"), (credentials.ProgressLink, $"{credentials}"));
    }

    [Theory]
    [InlineData(UpdatePolicy.None), InlineData(UpdatePolicy.Soft), InlineData(UpdatePolicy.Hard)]
    public void The_update_policy_is_sent_unchanged(UpdatePolicy policy) =>
        Assert.Equal(policy,
            Assert.IsType<RpcContext>(_protocol.Filter.TryFilter(Arrive(_protocol.Encode(new RpcContext(policy), 0)))).UpdatePolicy);

    [Fact]
    public void A_decompression_bomb_is_not_unpacked()
    {
        var parts = _protocol.Encode(new RpcFarewell(), 0);
        // The zeros exceed the size limit by one byte when unpacked but pack into less than
        // 200,000, so a check of the packed length alone would let them through.
        parts[2] = CompressionUtils.Compress(new byte[MessageReader.MaxMessageSize + 1]);
        Assert.True(parts[2].Length < 200_000);
        Assert.Throws<InvalidDataException>(() => Arrive(parts));
    }

    [Fact]
    public void Environments_are_known_by_name_and_number()
    {
        // Parse takes a name in lower case or a number, and reports anything else by quoting it.
        Assert.Equal((AppEnvironmentName.Production, AppEnvironmentName.Offline),
            (AppEnvironments.Parse("production"), AppEnvironments.Parse("2")));
        Assert.Equal("Unknown application environment staging",
            Assert.Throws<ArgumentException>(() => AppEnvironments.Parse("staging")).Message);
        Assert.Equal((false, true),
            (AppEnvironments.IsDevelopment(AppEnvironmentName.Testing), AppEnvironments.IsDevelopment(AppEnvironmentName.Offline)));
        Assert.Equal("OFFLINE", AppEnvironments.Definition(AppEnvironmentName.Offline));
    }

    /// <summary>
    /// Wraps the arrays as the segments that Decode takes from a reader.
    /// </summary>
    private object Arrive(byte[][] parts) => _protocol.Decode([.. parts.Select(part => new ArraySegment<byte>(part))]).Message;
}
