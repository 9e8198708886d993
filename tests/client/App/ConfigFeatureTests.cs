/*
 * Tests how ConfigFeature downloads design data and keeps it by version, against a small HTTP
 * server on this machine. Serve gives the current _answer to every request and counts it in
 * _asked, so a test can swap the answer and see whether the cache or the server was used. The
 * constructor starts the server before it makes the feature, and each test has its own folder.
 */
using System.Net;
using System.Net.Sockets;
using Game.App;
using Moxa.Engine;
using Shared.Platform.Service;

namespace ClientTests;

public sealed class ConfigFeatureTests : IDisposable
{
    private const string Version = "1.2-b_3";
    private static readonly byte[] _package = File.ReadAllBytes(Path.Combine(ContentFolder.Path, "design.package"));
    private static readonly byte[] _apology = "<html>Not found, sorry.</html>"u8.ToArray();

    private readonly string _folder = Directory.CreateTempSubdirectory("moxa-models-").FullName;
    private readonly HttpListener _host = new();
    private readonly string _url;
    private readonly ConfigFeature _feature;
    private byte[] _answer = _package;
    private int _asked;

    public ConfigFeatureTests()
    {
        // HttpListener cannot choose a free port itself, so a probe gets one from the system and
        // releases it before the server takes it.
        using (var probe = new TcpListener(IPAddress.Loopback, 0))
        {
            probe.Start();
            _url = $"http://127.0.0.1:{((IPEndPoint)probe.LocalEndpoint).Port}/model/";
        }
        _host.Prefixes.Add(_url);
        _host.Start();
        Background.Run(Serve);
        _feature = new(Path.Combine(_folder, "cache"));
    }

    public void Dispose()
    {
        // Closing the server makes the pending GetContextAsync fail, which ends the loop in Serve.
        _host.Close();
        Directory.Delete(_folder, recursive: true);
    }

    private async Task Serve()
    {
        while (_host.IsListening)
        {
            var context = await _host.GetContextAsync();
            _asked++;
            context.Response.Close(_answer, willBlock: false);
        }
    }

    [Theory, InlineData(Version, 1), InlineData("0.0.0.0", 2)]
    public async Task What_has_a_version_is_downloaded_once(string version, int downloads)
    {
        for (var i = 0; i < 2; i++) Assert.NotNull((await _feature.GetModel(_url, version)).ModelVersion);
        Assert.Equal(downloads, _asked);
        Assert.Equal(_package, File.ReadAllBytes(_feature.GetModelCachePath(version)));
    }

    [Theory, InlineData(""), InlineData("."), InlineData(".."), InlineData("../x"), InlineData("/tmp/x"), InlineData("a\\b"), InlineData("C:x")]
    public async Task Path_traversal_in_a_version_is_refused(string version)
    {
        await Assert.ThrowsAsync<ServiceException.UnavailableConnection>(() => _feature.GetModel(_url, version));
        // The version is refused before any request is made, not after a download.
        Assert.Equal(0, _asked);
    }

    [Fact]
    public async Task An_answer_that_is_no_design_data_is_not_kept()
    {
        _answer = _apology;
        await Assert.ThrowsAsync<ServiceException.UnavailableConnection>(() => _feature.GetModel(_url, Version));
        // Searches the whole folder, so a partial or temporary file left behind would fail the
        // test as well.
        Assert.Empty(Directory.EnumerateFiles(_folder, "*", SearchOption.AllDirectories));
        // The same version has to work once the server answers properly, so the failure must not
        // be remembered.
        _answer = _package;
        await _feature.GetModel(_url, Version);
    }

    [Fact]
    public Task An_address_that_is_none_counts_as_a_lost_connection() =>
        Assert.ThrowsAsync<ServiceException.UnavailableConnection>(() => _feature.GetModel("no address", Version));

    [Fact]
    public async Task A_file_that_went_bad_is_downloaded_again()
    {
        // Puts a file that is no design data where the cache expects this version. The single
        // request below shows that it was noticed and replaced.
        File.WriteAllBytes(_feature.GetModelCachePath(Version), _apology);
        await _feature.GetModel(_url, Version);
        Assert.Equal(1, _asked);
        Assert.NotNull(_feature.GetCachedModel(Version));
    }
}
