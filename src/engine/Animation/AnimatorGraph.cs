using System.Globalization;
using System.Text.Json;
using System.Text.Json.Serialization;
using Moxa.Engine.Drawing;

namespace Moxa.Engine.Animation;

/// <summary>
/// The state machine of an animator, read from a file of content/animators: its states, their clips and the transitions.
/// </summary>
public sealed class AnimatorGraph
{
    private static readonly JsonSerializerOptions _format = new(JsonSerializerDefaults.Web)
    {
        ReadCommentHandling = JsonCommentHandling.Skip,
        AllowTrailingCommas = true,
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
    };

    /// <summary>The model that holds the clips, such as "models/CatClips".</summary>
    [JsonInclude, JsonPropertyName("clips")] internal string ClipFile { get; init; } = "";
    [JsonInclude] internal string Start { get; init; } = "";
    /// <summary>Transitions from any state.</summary>
    [JsonInclude] internal AnimatorTransition[] Any { get; init; } = [];
    [JsonInclude] internal Dictionary<string, AnimatorState> States { get; init; } = [];
    /// <summary>The events of each clip, whichever state plays it.</summary>
    [JsonInclude] internal Dictionary<string, ClipEvent[]> Events { get; init; } = [];

    /// <summary>All clips of the model, with their lengths in seconds.</summary>
    [JsonIgnore] public IReadOnlyList<AnimationClip> Clips { get; private set; } = [];

    /// <summary>Reads the file and resolves the names in it.</summary>
    internal static AnimatorGraph Read(string path, Func<string, IReadOnlyList<AnimationClip>?> findClips)
    {
        try
        {
            var graph = JsonSerializer.Deserialize<AnimatorGraph>(File.ReadAllBytes(path), _format)!;
            graph.Clips = findClips(graph.ClipFile) ?? throw new InvalidDataException($"there is no model '{graph.ClipFile}' with clips");
            foreach (var (name, state) in graph.States) state.Connect(name, graph);
            foreach (var transition in graph.Any) transition.Connect(graph);
            foreach (var clip in graph.Events.Keys) graph.FindClip(clip);
            graph.Find(graph.Start);
            return graph;
        }
        catch (Exception e) when (e is JsonException or InvalidDataException)
        {
            throw new InvalidDataException($"{path}: {e.Message}.", e);
        }
    }

    internal AnimatorState Find(string state) => States.TryGetValue(state, out var found) ? found
        : throw new InvalidDataException($"there is no state '{state}', only {string.Join(", ", States.Keys)}");

    internal AnimationClip FindClip(string clip) => Clips.FirstOrDefault(c => c.Name == clip)
        ?? throw new InvalidDataException($"{ClipFile} has no clip '{clip}', only {string.Join(", ", Clips.Select(c => c.Name))}");
}

/// <summary>A state of an animator: a clip, and the transitions from there.</summary>
public sealed class AnimatorState
{
    public string Name { get; private set; } = "";

    [JsonInclude] internal string? Clip { get; init; }
    /// <summary>The state that follows when the clip has ended. Without one the clip loops.</summary>
    [JsonInclude] internal string? Then { get; init; }
    /// <summary>How often the clip plays before <see cref="Then"/> follows.</summary>
    [JsonInclude] internal int Rounds { get; init; } = 1;
    /// <summary>The speed at which the clip plays, 1 being normal.</summary>
    [JsonInclude] internal float Speed { get; init; } = 1;
    /// <summary>The parameter that the speed is multiplied by, such as how fast a cat walks.</summary>
    [JsonInclude] internal string? SpeedBy { get; init; }
    /// <summary>The facial expression in this state.</summary>
    [JsonInclude, JsonConverter(typeof(JsonStringEnumConverter<Expression>))] internal Expression Face { get; init; }
    [JsonInclude] internal AnimatorTransition[] To { get; init; } = [];

    [JsonIgnore] internal AnimationClip Played { get; private set; } = null!;
    [JsonIgnore] internal ClipEvent[] Events { get; private set; } = [];
    [JsonIgnore] internal AnimatorTransition? AtEnd { get; private set; }
    internal float Length => Played.Length * Rounds;

    /// <summary>Converts a time in the state to a time in the clip.</summary>
    internal float ClipTime(float time) => AtEnd is not null && time >= Length ? Played.Length : time % Played.Length;

    internal void Connect(string name, AnimatorGraph graph)
    {
        Name = name;
        Played = graph.FindClip(Clip ?? name);
        Events = graph.Events.GetValueOrDefault(Played.Name, []);
        foreach (var transition in To) transition.Connect(graph);
        if (Then is null) return;
        AtEnd = new AnimatorTransition { State = Then };
        AtEnd.Connect(graph);
    }
}

/// <summary>A transition to another state. It is taken when all its conditions hold.</summary>
public sealed class AnimatorTransition
{
    [JsonInclude] internal string State { get; init; } = "";
    /// <summary>Triggers and comparisons, such as "InsertAnimation and InsertAnimationVariant = 1".</summary>
    [JsonInclude] internal string When { get; init; } = "";
    /// <summary>Seconds of the crossfade between the two clips.</summary>
    [JsonInclude] internal float Fade { get; init; } = 0.15f;

    [JsonIgnore] internal AnimatorState Target { get; private set; } = null!;
    [JsonIgnore] internal AnimatorCondition[] Conditions { get; private set; } = [];

    internal void Connect(AnimatorGraph graph)
    {
        Target = graph.Find(State);
        Conditions = When.Length == 0 ? [] : [.. When.Split(" and ").Select(AnimatorCondition.Parse)];
    }
}

/// <summary>Compares a parameter with a number, or asks whether a trigger is set.</summary>
internal readonly record struct AnimatorCondition(string Parameter, char Comparison, float Value)
{
    public bool IsTrigger => Comparison == '!';

    public bool Holds(float value) => Comparison switch
    {
        '=' => value == Value,
        '<' => value < Value,
        _ => value > Value,
    };

    public static AnimatorCondition Parse(string text) => text.Split(' ', StringSplitOptions.RemoveEmptyEntries) switch
    {
        [var trigger] => new(trigger, '!', 0),
        [var parameter, ("=" or "<" or ">") and var comparison, var value]
            when float.TryParse(value, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) =>
                new(parameter, comparison[0], number),
        _ => throw new InvalidDataException($"'{text}' is no condition; write 'Trigger' or 'Parameter > 1' (or =, <)"),
    };
}

/// <summary>An animation event: calls a method of a component of the object.</summary>
/// <param name="At">Normalised time in the state, from 0 to 1: all its <see cref="AnimatorState.Rounds"/> together.</param>
/// <param name="Call">The name of a public method without parameters.</param>
internal sealed record ClipEvent(float At, string Call);
