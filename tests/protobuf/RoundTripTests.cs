using Game.Protobuf;

namespace ProtobufTests;

public class RoundTripTests
{
    private static readonly TypeModel _model = ProtoSerializer.Instance.TypeModel;

    [Fact]
    public void Every_type_comes_back_as_it_was() => Assert.All(Samples.ModelTypes.Where(type => !type.IsAbstract), type =>
    {
        var sample = new Samples().Make(type);
        var bytes = _model.Serialize(sample);
        var json = ToJson(sample);

        // Compare the JSON, too: a member that is missing in the bytes is also missing when they are written again.
        var fromBytes = Read(type, new ProtoReader(bytes, bytes.Length, new EverythingContext()));
        Assert.Equal(bytes, _model.Serialize(fromBytes));
        Assert.Equal(json, ToJson(fromBytes));
        var fromJson = Read(type, new JsonProtoReader(new JsonTokens(json), new EverythingContext()));
        Assert.Equal(json, ToJson(fromJson));
    });

    private static string ToJson(object value) => ProtoSerializer.Instance.SerializeAsJson(value);

    // Skips the hooks that run after reading, because they need a running game.
    private static object Read(Type type, ProtoReader reader) => _model.Deserialize(_model.GetKeyImpl(type), null, reader)!;
    private static object Read(Type type, JsonProtoReader reader) => _model.Deserialize(_model.GetKeyImpl(type), null, reader)!;
}
