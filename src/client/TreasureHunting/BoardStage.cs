using System.Numerics;
using Game.GameCamera;
using Game.Managers;
using Game.Rendering;
using Game.Sound;
using Moxa.Engine;

namespace Game.TreasureHunting;

/// <summary>
/// Takes the camera to the boards, which are laid out far from the town, and back again. Light, sky and music change with the place.
/// </summary>
public sealed class BoardStage : Component
{
    private const float FlightDuration = 1;
    private const float FramingDuration = 0.8f;

    /// <summary>
    /// The camera's tilt in degrees. It is steeper than in the town, so that no tile is hidden behind what stands on another.
    /// </summary>
    private const float Tilt = 38;

    /// <summary>The camera's least distance. From nearer, no sky could be seen, even around the smallest board.</summary>
    private const float LeastViewDistance = 38;

    /// <summary>Extra room at the far edge of the board, for the cats that stand there.</summary>
    private const float Headroom = 3;

    /// <summary>
    /// The camera's distance at which the board just fits into the picture, as a multiple of half the board's depth and of half its width.
    /// The second number is for a square picture: a wide one needs less distance.
    /// </summary>
    private const float DistancePerDepth = 3.1f, DistancePerWidth = 4.5f;

    [SceneField] private SoundPlayOnEnable _townAmbience = null!;
    [SceneField] private SceneObject _cloudsOnTheWay = null!;

    private bool _isShown;

    /// <summary>The board that the camera was fitted to, and the window's size then.</summary>
    private (TileMap Board, Vector2 Window)? _framed;

    private static CameraManager Cameras => GameManager.Instance.Cameras;

    /// <returns>Ends when the camera looks at the place.</returns>
    public Task Enter(TreasureHuntingGameSettings settings, Vector3 place)
    {
        Cameras.StopFollowingTarget();
        _framed = null;
        if (!_isShown)
        {
            _isShown = true;
            Cameras.OverrideTilt = Tilt;
            CameraManager.MainCamera!.Backdrop = settings.Backdrop;
            ShaderManager.Find(World)?.OverrideRenderSettings = settings.Look;
            SoundManager.Instance?.PlayMusicOrAmbient(settings.Music);
            _townAmbience.PlayClipGroup.StopAllContainers();
            _townAmbience.Enabled = false;
        }
        return Fly(place, FlightDuration);
    }

    /// <summary>Moves the camera so that it sees all of a board, and again whenever the window changes.</summary>
    public void Frame(TileMap board)
    {
        _framed = (board, World.Screen.Size);
        var camera = CameraManager.MainCamera!;
        var (across, ahead) = (camera.Transform.Right, Vector3.Normalize(camera.Transform.Forward with { Y = 0 }));
        var places = board.Tiles.Select(tile => tile.Transform.Position)
            .Select(place => new Vector2(Vector3.Dot(place, across), Vector3.Dot(place, ahead))).ToList();
        var (min, max) = (places.Aggregate(Vector2.Min), places.Aggregate(Vector2.Max) + new Vector2(0, Headroom));
        var (middle, half) = ((min + max) / 2, (max - min) / 2 + new Vector2(board.TileSize / MathF.Sqrt(2)));
        var needed = MathF.Max(half.Y * DistancePerDepth, half.X * DistancePerWidth * camera.PictureSize.Y / camera.PictureSize.X);
        var distance = MathF.Min(MathF.Max(needed, LeastViewDistance), Cameras.MainCameraSettings.BoundsViewDistance.Y);
        // Near things look larger, so the camera has to look at a point in front of the middle of the board.
        Cameras.TransitionToView(across * middle.X + ahead * (middle.Y - half.Y * half.Y / distance), distance, FramingDuration);
    }

    /// <returns>Ends when the camera looks at the place in the town.</returns>
    public async Task Leave(Vector3 place, bool atOnce = false)
    {
        if (!_isShown) return;
        (_isShown, _framed) = (false, null);
        Cameras.OverrideTilt = null;
        ShaderManager.Find(World)?.OverrideRenderSettings = null;
        SoundManager.Instance?.PlayMusicOrAmbient(SoundManager.Instance.MainMusicTheme);
        _townAmbience.Enabled = true;
        await Fly(place, atOnce ? 0 : FlightDuration);
        // Remove the board's sky only now: on its way to the town, the camera sees little else.
        CameraManager.MainCamera?.Backdrop = null;
    }

    protected override void OnFrame(float seconds)
    {
        if (_framed is var (board, window) && window != World.Screen.Size && board.Tiles.Any()) Frame(board);
    }

    private async Task Fly(Vector3 place, float duration)
    {
        var arrival = new TaskCompletionSource();
        Cameras.TransitionToView(place, Cameras.MainCameraSettings.DefaultViewDistance, duration, arrival.SetResult);
        _cloudsOnTheWay.SetActive(true);
        await arrival.Task;
        _cloudsOnTheWay.SetActive(false);
    }
}
