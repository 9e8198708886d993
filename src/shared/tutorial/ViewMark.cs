using Game.Protobuf;

namespace Shared.Tutorial;

/// <summary>The name of something that the player has seen, and how often.</summary>
[ProtoContract(342)]
public class ViewMark
{
    public ViewMark()
    {
    }

    public ViewMark(string name) => Name = name;

    [ProtoMember(1)] public string Name { get; private set; }
    [ProtoMember(2)] public int Count { get; private set; }

    public int Increment() => ++Count;
}
