using System.Globalization;
using Game.Localization;
using Game.Managers;
using Moxa.Engine;
using Moxa.Engine.Ui;
using Shared.App.Model;
using Shared.Game;

namespace Game.UI.Settings;

/// <summary>
/// Describes a town, so that the player can tell it from another: where it is stored, when it was played, its level and its cats.
/// </summary>
public sealed class ProgressInfo : UiComponent
{
    private const string LocalTextId = "ui.social.login.local";
    private const string RemoteTextIdPrefix = "ui.social.login.remote.";

    [SceneField] private Label _gameTime = null!, _level = null!, _catCount = null!;
    [SceneField] private Slider _levelProgress = null!;
    [SceneField] private LText _origin = null!;
    [SceneField] private Image _localIcon = null!;

    /// <summary>One icon for each <see cref="PlayerAccount"/>, in the order of the enum.</summary>
    [SceneField] private List<Image> _accountIcons = [];

    public void Setup(IGameState gameState, PlayerCredentials? credentials)
    {
        var area = gameState.Context.Player.GameArea;
        var level = area.CurrentLevelData.Level;
        _gameTime.Text = area.CurrentTime.ToString(CultureInfo.InvariantCulture);
        _level.Text = $"{level}";
        // Always use the running game's design data, so that the bars of two towns can be compared.
        _levelProgress.Value = (float)level / GameManager.GameArea.Config.MaxPlayerLevelValue;
        _catCount.Text = $"{area.Cats.Count}";
        _localIcon.Object.SetActive(credentials is null);
        for (var i = 0; i < _accountIcons.Count; i++) _accountIcons[i].Object.SetActive(i == (int?)credentials?.Account);
        _origin.ChangeTextId(credentials is null ? LocalTextId : RemoteTextIdPrefix + credentials.Account);
    }
}
