using Game.Managers;
using Game.UI.Common;
using Game.UI.Main;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Moxa.Engine.Ui;
using Shared.Assets;
using Shared.Game.Commands;
using Shared.GameArea.Cats;
using Shared.TreasureHunting.Boards;

namespace Game.UI.TreasureHunting.SelectTeam;

/// <summary>The team's slots and the start button. The cats fill the slots in the order in which they were chosen, without gaps.</summary>
public abstract class GameView : UiPanel<ThSelectTeamPopup>
{
    [SceneField] private ItemsScrollView _selectedCatsView = null!;
    [SceneField] private Selectable _startButton = null!;

    private IThManager _manager = null!;

    /// <summary>The content of a slot without a cat.</summary>
    public static CatStatus.Content EmptyContent => field ??= new();

    /// <summary>The picture of the board behind the slots.</summary>
    [SceneField] public Sprite Backdrop { get; private set; } = null!;

    public bool IsVisible { get => IsShown; protected set => Object.SetActive(value); }
    public abstract bool IsCatEnergyVisible { get; }

    protected List<CatStatus.Content> SelectedContent { get; } = [];

    /// <summary>Empties all slots.</summary>
    public virtual void Setup(IThManager manager)
    {
        _manager = manager;
        SelectedContent.Clear();
        SelectedContent.AddRange(Enumerable.Repeat(EmptyContent, manager.WaveConfig.GroupSize));
        UpdateSelectedCats();
    }

    public abstract bool IsCatRecommended(CatData model);

    public Cat[] GetSelectedCats() => [.. SelectedContent.Select(slot => slot.Cat).OfType<Cat>()];

    /// <summary>Adds a cat to the team, or removes it if it is in the team already.</summary>
    /// <returns>Whether the team has changed.</returns>
    public bool HandleChooseCat(CatStatus.Content content)
    {
        if (content == EmptyContent) return false;
        var (isInTeam, free) = (SelectedContent.Contains(content), SelectedContent.IndexOf(EmptyContent));
        if (!isInTeam && free < 0)
        {
            var message = TextParams.Format("th.start.GroupFull", "id_cat", content.Model!.TitleID);
            HudPanel.ShowTooltip(new TooltipContent().SetWidth(400).AddMessage(message));
            return false;
        }
        // The second half of a double click would take the cat back, or also remove the next cat, which has moved into the clicked slot.
        if (World.Pointers.Current.IsSecondTap) return false;
        if (isInTeam)
        {
            SelectedContent.Remove(content);
            SelectedContent.Add(EmptyContent);
        }
        else SelectedContent[free] = content;
        UpdateSelectedCats();
        return true;
    }

    /// <summary>Shows a hint after a click on an empty slot, or on the start button without a team.</summary>
    public static void AskForCat() => HudPanel.ShowTooltip("th.start.GroupEmpty");

    /// <summary>Called when the team has changed.</summary>
    protected virtual void GameViewUpdate() { }

    /// <summary>Closes the screen and starts the game. The popup queue stays paused until the board is ready.</summary>
    protected async Task StartGame(Func<Cat[], Command> makeCommand)
    {
        var cats = GetSelectedCats();
        if (cats.Length == 0 || Popup.IsClosing) return;
        var game = GameManager.Instance;
        var isStarted = false;
        game.UI.IsPopupQueuePaused = true;
        try
        {
            await Popup.Close();
            isStarted = game.StateProcessor.Update(makeCommand(cats)) is not null;
        }
        finally
        {
            if (!isStarted) game.UI.IsPopupQueuePaused = false;
        }
        if (!isStarted) await ThSelectTeamPopup.TryOpen(_manager, force: true);
    }

    private void UpdateSelectedCats()
    {
        foreach (var slot in _selectedCatsView.Setup<CatStatus.Content, TeamSlotView>(SelectedContent)) slot.ShowEnergy(IsCatEnergyVisible);
        _startButton.Interactable = SelectedContent.Exists(slot => slot != EmptyContent);
        GameViewUpdate();
    }
}
