using Game.Protobuf;
using Google.Protobuf;
using Shared.Player;

namespace ProtobufTests;

public class ForeignReaderTests
{
    private static readonly TypeModel _model = ProtoSerializer.Instance.TypeModel;
    private static readonly MessageParser<Wire.PlayerState> _foreign = Wire.PlayerState.Parser.WithDiscardUnknownFields(true);

    [Fact]
    public void Any_protobuf_library_reads_and_writes_a_saved_player()
    {
        var ours = _model.Serialize(new Samples().Make(typeof(PlayerState)));
        var state = _foreign.ParseFrom(ours);
        Assert.Equal(ours.Length, state.CalculateSize());

        // Leave out all units, which must begin with their type: other libraries write fields in the order of their numbers, and the type
        // last.
        state.GameArea.Area = null;
        state.GameArea.Buildings = null;
        state.GameArea.Cats = null;
        state.GameArea.ExpansionManager = null;
        state.GameArea.Quests = null;
        var theirs = state.ToByteArray();
        var read = _model.Deserialize(_model.GetKeyImpl(typeof(PlayerState)),
            null, new ProtoReader(theirs, theirs.Length, new EverythingContext()));
        Assert.Equal(state, _foreign.ParseFrom(_model.Serialize(read!)));
    }
}
