/*
 * Drives an Animator through a small graph of states and checks the order of the states, the life
 * of triggers and the blending of poses. The constructor writes the clips and the graph into a
 * temporary folder that serves as the world's content, so the real loaders read them. The tests
 * set triggers and values, then let Watch step the world in frames of 0.02 seconds and report the
 * states it saw.
 */
using System.Buffers.Binary;
using System.Text;
using Moxa.Engine;
using Moxa.Engine.Animation;

namespace EngineTests;

public sealed class AnimatorTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("moxa").FullName;
    private readonly World _world;
    private readonly Listener _listener;
    private readonly Animator _animator;

    /// <summary>
    /// Counts the calls of the graph's event. The graph names the method as text, so FxStarted must
    /// be spelled the same in both places.
    /// </summary>
    private sealed class Listener : Component
    {
        public int Calls { get; private set; }
        public void FxStarted() => Calls++;
    }

    public AnimatorTests()
    {
        // Every clip lasts a tenth of a second: five frames.
        File.WriteAllBytes(Path.Combine(_folder, "clips.glb"), Model("Idle", "Walk", "Sit_Start", "Sit_Cycle", "Sit_End", "Dig"));
        // The ways under "any" don't belong to a single state, while "then" is taken when a state
        // has played out. Dig needs its trigger and a Mood above 2 together, and plays its clip
        // twice.
        File.WriteAllText(Path.Combine(_folder, "cat.json"), """
            {
              "clips": "clips", "start": "Idle",
              "any": [{ "state": "Sit_Start", "when": "SitStart", "fade": 0 }, { "state": "Idle", "when": "Idle" }, { "state": "Dig", "when": "Dig and Mood > 2" }],
              "states": {
                "Idle": { "to": [{ "state": "Walk", "when": "Move", "fade": 0.04 }] },
                "Walk": { "speedBy": "MoveSpeed" },
                "Sit_Start": { "then": "Sit_Cycle" },
                "Sit_Cycle": { "to": [{ "state": "Sit_End", "when": "SitAwake" }] },
                "Sit_End": { "then": "Idle" },
                "Dig": { "then": "Idle", "rounds": 2 }
              },
              "events": { "Dig": [{ "at": 0.5, "call": "FxStarted" }] }
            }
            """);
        // Both files must exist by now, because the graph is loaded from this folder just below.
        _world = new World(content: _folder);
        var cat = _world.Create("cat");
        _animator = cat.Add(new Animator { Graph = _world.Resources.Load<AnimatorGraph>("cat") });
        _listener = cat.Add<Listener>();
    }

    public void Dispose()
    {
        _world.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    /// <summary>
    /// Builds as much of a binary glTF file as the clips need: the magic word, the length of the
    /// JSON at byte 12 and the JSON itself from byte 20. The other header bytes stay zero.
    /// </summary>
    private static byte[] Model(params string[] clips)
    {
        // All clips take their times from the one accessor, whose maximum of 0.1 is therefore the
        // length of each.
        var json = $$"""
            { "accessors": [{ "max": [0.1] }],
              "animations": [{{string.Join(',', clips.Select(c => $$"""{ "name": "{{c}}", "samplers": [{ "input": 0 }] }"""))}}] }
            """;
        var file = new byte[20 + Encoding.UTF8.GetByteCount(json)];
        "glTF"u8.CopyTo(file);
        BinaryPrimitives.WriteInt32LittleEndian(file.AsSpan(12), file.Length - 20);
        Encoding.UTF8.GetBytes(json, file.AsSpan(20));
        return file;
    }

    /// <summary>Runs some frames, and returns the states in their order. A state that lasts several frames is listed once.</summary>
    private string Watch(int frames)
    {
        var seen = new List<string>();
        for (; frames > 0; frames--)
        {
            _world.Step(0.02f);
            // Compares with the last entry alone, so a state that comes back later is listed
            // again: Idle, Idle, Dig, Idle gives "Idle Dig Idle".
            if (seen.Count == 0 || seen[^1] != _animator.State) seen.Add(_animator.State);
        }
        return string.Join(' ', seen);
    }

    [Fact]
    public void No_state_is_passed_over_however_many_triggers_are_set()
    {
        _animator.Trigger("SitStart");
        _animator.Trigger("SitAwake");
        // SitAwake is set from the start but has a way only out of Sit_Cycle. It must wait until
        // then, and Sit_Cycle must still be seen for a frame.
        Assert.Equal("Sit_Start Sit_Cycle Sit_End Idle", Watch(20));
    }

    [Fact]
    public void A_trigger_waits_for_its_way_and_can_be_taken_back()
    {
        _animator.Trigger("Dig");
        // Mood isn't above 2 yet, so the trigger stays set. Raising Mood later starts Dig without
        // a second trigger.
        Assert.Equal("Idle", Watch(3));
        _animator.Set("Mood", 3);
        // Two rounds of 0.1 seconds take ten frames, so 15 are enough to see the return to Idle.
        Assert.Equal("Dig Idle", Watch(15));
        // Dig plays its clip twice, but its event must come once.
        Assert.Equal(1, _listener.Calls);
        _animator.Trigger("Move");
        _animator.ResetTrigger("Move");
        Assert.Equal("Idle", Watch(3));
    }

    [Fact]
    public void The_pose_flows_from_one_clip_to_the_next_at_the_speed_of_the_cat()
    {
        _animator.Set("MoveSpeed", 0.5f);
        Watch(2);
        _animator.Trigger("Move");
        Watch(1);
        Watch(1);
        var pose = _animator.Pose;
        Assert.Equal(("Idle", "Walk"), (pose.Clip, pose.NextClip));
        // Idle has run for four frames: 4 * 0.02 = 0.08. Walk has moved on by one frame at half
        // speed, 0.02 * 0.5 = 0.01, and 0.02 of the 0.04 seconds of fading have passed, which
        // gives 0.5.
        Assert.Equal((0.08f, 0.01f, 0.5f), (pose.Time, pose.NextTime, pose.Blend));
        Watch(4);
        Assert.Equal(("Walk", null), (_animator.Pose.Clip, _animator.Pose.NextClip));
        // Four more frames at half speed: 0.01 + 4 * 0.01 = 0.05. The tolerance allows for
        // rounding in the sum.
        Assert.Equal(0.05f, _animator.Pose.Time, 0.001f);
        _animator.Enabled = false;
        var frozen = _animator.Pose;
        Watch(3);
        Assert.Equal(frozen, _animator.Pose);
    }

    [Fact]
    public void A_wrong_name_in_the_file_is_reported_with_the_existing_ones()
    {
        File.WriteAllText(Path.Combine(_folder, "dog.json"), """{ "clips": "clips", "start": "Bark", "states": { "Idle": {} } }""");
        var error = Assert.Throws<InvalidDataException>(() => _world.Resources.Load<AnimatorGraph>("dog"));
        // Checks only the end, because the message may begin with the folder, which differs in
        // each run.
        Assert.EndsWith("dog.json: there is no state 'Bark', only Idle.", error.Message, StringComparison.Ordinal);
    }
}
