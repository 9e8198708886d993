using System.Globalization;
using System.Text.Json;
using System.Text.Json.Serialization;
using Moxa.Engine.Drawing;

namespace Moxa.Engine.Animation;

/// <summary>
/// What an animated thing can do and how it gets from one thing to the next, as a file of content/animators tells it.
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
    /// <summary>Ways that are open from every state.</summary>
    [JsonInclude] internal AnimatorWay[] Any { get; init; } = [];
    [JsonInclude] internal Dictionary<string, AnimatorState> States { get; init; } = [];
    /// <summary>What happens during a clip, whichever state plays it.</summary>
    [JsonInclude] internal Dictionary<string, ClipEvent[]> Events { get; init; } = [];

    /// <summary>All clips of the model, with their lengths in seconds.</summary>
    [JsonIgnore] public IReadOnlyList<AnimationClip> Clips { get; private set; } = [];

    /// <summary>Reads the file and connects what it names; a name that doesn't exist is an error.</summary>
    internal static AnimatorGraph Read(string path, Func<string, IReadOnlyList<AnimationClip>?> findClips)
    {
        try
        {
            var graph = JsonSerializer.Deserialize<AnimatorGraph>(File.ReadAllBytes(path), _format)!;
            graph.Clips = findClips(graph.ClipFile) ?? throw new InvalidDataException($"there is no model '{graph.ClipFile}' with clips");
            foreach (var (name, state) in graph.States) state.Connect(name, graph);
            foreach (var way in graph.Any) way.Connect(graph);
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

/// <summary>One thing an animated object does, such as sitting down.</summary>
public sealed class AnimatorState
{
    public string Name { get; private set; } = "";

    [JsonInclude] internal string? Clip { get; init; }
    /// <summary>The state that follows when the clip has ended. Without one the clip plays again and again.</summary>
    [JsonInclude] internal string? Then { get; init; }
    /// <summary>How often the clip plays before that.</summary>
    [JsonInclude] internal int Rounds { get; init; } = 1;
    /// <summary>How much faster than it was made the clip plays.</summary>
    [JsonInclude] internal float Speed { get; init; } = 1;
    /// <summary>The parameter that the speed is multiplied by, such as how fast a cat walks.</summary>
    [JsonInclude] internal string? SpeedBy { get; init; }
    /// <summary>What the face shows meanwhile.</summary>
    [JsonInclude, JsonConverter(typeof(JsonStringEnumConverter<Expression>))] internal Expression Face { get; init; }
    [JsonInclude] internal AnimatorWay[] To { get; init; } = [];

    [JsonIgnore] internal AnimationClip Played { get; private set; } = null!;
    [JsonIgnore] internal ClipEvent[] Events { get; private set; } = [];
    [JsonIgnore] internal AnimatorWay? AtEnd { get; private set; }
    internal float Length => Played.Length * Rounds;

    /// <summary>Which moment of the clip is seen when the state has lasted so long.</summary>
    internal float ClipTime(float time) => AtEnd is not null && time >= Length ? Played.Length : time % Played.Length;

    internal void Connect(string name, AnimatorGraph graph)
    {
        Name = name;
        Played = graph.FindClip(Clip ?? name);
        Events = graph.Events.GetValueOrDefault(Played.Name, []);
        foreach (var way in To) way.Connect(graph);
        if (Then is null) return;
        AtEnd = new AnimatorWay { State = Then };
        AtEnd.Connect(graph);
    }
}

/// <summary>A way to another state, open when all its conditions hold.</summary>
public sealed class AnimatorWay
{
    [JsonInclude] internal string State { get; init; } = "";
    /// <summary>Triggers and comparisons, such as "InsertAnimation and InsertAnimationVariant = 1".</summary>
    [JsonInclude] internal string When { get; init; } = "";
    /// <summary>Seconds in which one movement flows into the other.</summary>
    [JsonInclude] internal float Fade { get; init; } = 0.15f;

    [JsonIgnore] internal AnimatorState Target { get; private set; } = null!;
    [JsonIgnore] internal AnimatorCondition[] Conditions { get; private set; } = [];

    internal void Connect(AnimatorGraph graph)
    {
        Target = graph.Find(State);
        Conditions = When.Length == 0 ? [] : [.. When.Split(" and ").Select(AnimatorCondition.Parse)];
    }
}

/// <summary>Compares a parameter with a number, or asks for a trigger when there is nothing to compare with.</summary>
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

/// <summary>Calls an operation of the object's components while a clip plays.</summary>
/// <param name="At">When, as a part of all its rounds from 0 to 1.</param>
/// <param name="Call">The name of a public method without parameters.</param>
internal sealed record ClipEvent(float At, string Call);
