using BenchmarkDotNet.Attributes;
using BenchmarkDotNet.Configs;
using Game.Protobuf;
using Google.Protobuf;
using ProtobufTests;
using Shared.GameArea;
using Shared.GameArea.Area;
using Shared.GameArea.Buildings;
using Shared.GameArea.Cats;
using Shared.GameArea.Items;
using Shared.GameArea.Quests;
using Shared.Player;
using Shared.Tutorial;

namespace SerializerBenchmarks;

/// <summary>A large player state, saved and loaded by our serializer and by Google's generated code for the same message.</summary>
[MemoryDiagnoser]
[GroupBenchmarksBy(BenchmarkLogicalGroupRule.ByCategory)]
[CategoriesColumn]
public class PlayerStates
{
    private readonly TypeModel _model = ProtoSerializer.Instance.TypeModel;
    private readonly EverythingContext _designData = new();
    private readonly TownContext _town = new();
    private readonly int _key = ProtoSerializer.Instance.TypeModel.GetKeyImpl(typeof(PlayerState));
    private readonly object _ours;
    private readonly ProtobufTests.Wire.PlayerState _googles;
    private readonly byte[] _bytes;

    public PlayerStates()
    {
        _ours = new Samples
        {
            // A unit with an id registers with its town, which is the game's work and not the serializer's.
            LeftOut = { "Id" },
            ListSizes =
            {
                [typeof(Building)] = 60,
                [typeof(Cat)] = 35,
                [typeof(Expansion)] = 80,
                [typeof(ItemAmount)] = 20,
                [typeof(Quest)] = 40,
                [typeof(ViewMark)] = 100,
            },
        }.Make(typeof(PlayerState));
        _bytes = _model.Serialize(_ours);
        _googles = ProtobufTests.Wire.PlayerState.Parser.ParseFrom(_bytes);
        Console.WriteLine($"The state takes {_bytes.Length} bytes.");
    }

    [Benchmark(Baseline = true), BenchmarkCategory("Write")]
    public byte[] GoogleWrites() => _googles.ToByteArray();

    [Benchmark, BenchmarkCategory("Write")]
    public byte[] WeWrite() => _model.Serialize(_ours);

    [Benchmark(Baseline = true), BenchmarkCategory("Read")]
    public object GoogleReads() => ProtobufTests.Wire.PlayerState.Parser.ParseFrom(_bytes);

    [Benchmark, BenchmarkCategory("Read")]
    public object WeRead() => Read(_town);

    [Benchmark, BenchmarkCategory("Read")]
    public object WeReadAndFindDesignData() => Read(_designData);

    // Leaves out the methods that the game calls after reading a state.
    private object Read(IProtoContext context)
    {
        var state = _model.Deserialize(_key, null, new ProtoReader(_bytes, _bytes.Length, context))!;
        context.SetReference(nameof(GameAreaState), null);
        return state;
    }

    /// <summary>Finds only the town that is being read, and no design data, because Google's code doesn't look for any either.</summary>
    private sealed class TownContext : IProtoContext
    {
        private object? _town;

        public void GetReference<T>(Type type, string key, Action<T?> setter) where T : class => setter(_town as T);

        public void SetReference(string key, object? value)
        {
            if (key == nameof(GameAreaState)) _town = value;
        }
    }
}
