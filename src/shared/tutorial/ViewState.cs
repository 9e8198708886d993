using Game.Protobuf;
using Shared.Game.Commands;

namespace Shared.Tutorial;

/// <summary>Stores, as a part of the game, which steps of the story and the tutorial the player has seen.</summary>
[ProtoContract(284)]
public class ViewState
{
    [ProtoMember(1)] private List<ViewMark> _marks = [];

    /// <summary>The marks by their names. Created on first use.</summary>
    private Dictionary<string, ViewMark>? _byName;

    /// <summary>The marks, in the order in which they were first set.</summary>
    public IReadOnlyList<ViewMark> Marks => _marks;

    public bool IsMarked(string name) => Find(name) is not null;

    /// <returns>How often the name has been marked by now.</returns>
    internal int ApplyMark(string name)
    {
        var mark = Find(name);
        if (mark is null)
        {
            _marks.Add(mark = new ViewMark(name));
            _byName!.Add(name, mark);
        }
        return mark.Increment();
    }

    private ViewMark? Find(string name)
    {
        if (_byName is null)
        {
            _byName = [];
            foreach (var mark in _marks) _byName.TryAdd(mark.Name ?? "", mark);
        }
        return _byName.GetValueOrDefault(name);
    }

    [ProtoContract(5)]
    [ProtoInclude(401)]
    public class Mark : Command
    {
        public Mark()
        {
        }

        public Mark(string name) => Name = name;

        [ProtoMember(1)] private string Name { get; set; }

        /// <summary>How often the step has been seen, this time included. Known after the command has run.</summary>
        public int Result { get; private set; }

        protected override void Execute() => Result = GameArea.View.ApplyMark(Name);
    }
}
