/*
 * Plays through the rating popup in a test town: where a number of stars leads, what is sent with
 * a message, and when the popup comes up by itself. Tests that need the popup at once call Open,
 * while the scheduling test only triggers gains through AsksAtGain. xUnit makes a new instance for
 * each test, so each has its own town, which Dispose ends.
 */
using Game.App;
using Game.Integrations;
using Game.UI.Settings;
using Shared.GameArea.Items;
using Shared.Player.Feedback;

namespace ClientTests;

public sealed class RateUsTests : IDisposable
{
    private readonly TestTown _town = new();

    public void Dispose() => _town.Dispose();

    private int? Rating => _town.Game.Context.Player.Profile.Rating?.Rating;

    [Fact]
    public void Few_stars_lead_to_the_support_desk_and_many_to_the_store()
    {
        Open();
        _town.Click("ContinueButton");
        Assert.True(_town.Shown<RateUsPopup>()!.IsOpened);
        _town.Click("Star5");
        // The last star clicked counts: three stars lead to the support desk although five were
        // chosen before.
        _town.Click("Star3");
        _town.Click("ContinueButton");
        _town.Until(() => _town.Texts().Contains("Nobody at the desk"));
        Assert.Null(Rating);
        _town.Click("MessageBox/ui.notice.close");

        WebAddresses.Of(_town.World).StorePage = "https://store.example/moxa";
        Open();
        _town.Click("Star4");
        _town.Click("ContinueButton");
        _town.Until(() => _town.Machine.Pages is ["https://store.example/moxa"]);
        Assert.Equal(4, Rating);
    }

    [Fact]
    public void A_message_without_a_star_is_kept_until_there_is_one()
    {
        var sent = _town.RecordCommands<GameRating.Update>();
        Open();
        _town.Click("WriteButton");
        _town.Write("Feedback/Message", "More fish");
        _town.Click("FeedbackButton");
        _town.Click("Star2");
        _town.Click("FeedbackButton");
        Assert.Equal([(2, "More fish")], sent.Select(rating => (rating.Value, rating.Message!)));
    }

    [Fact]
    public void The_player_is_asked_at_a_gain_after_enough_play_and_time_away_does_not_count()
    {
        var threshold = TimeSpan.FromMinutes(_town.Area.Config.RateData.TimeInMin[0]);
        _town.World.Pause(true);
        // The stored play time already equals the threshold. The 20 paused seconds must add
        // nothing, so the first gain brings no popup; the 10 unpaused ones tip the balance.
        _town.World.Preferences.Set(RateUsScheduler.GameDuration, threshold.ToString());
        _town.World.Step(20);
        _town.World.Pause(false);
        Assert.False(AsksAtGain());
        _town.World.Step(10);
        Assert.True(AsksAtGain());
        _town.Click("LaterButton");
        Assert.False(AsksAtGain());
        Assert.Equal(1, _town.World.Preferences.Get(RateUsScheduler.SkipCountKey, 0));
    }

    private bool AsksAtGain()
    {
        // One coin as a quest reward is the gain. The second that follows gives the popup time to
        // appear.
        _town.Area.Inventory.AddItems(new ItemArray(new ItemAmount(_town.Area.Config.CoinItem, 1)), ItemSourceType.QuestReward, "");
        _town.Run(seconds: 1);
        return _town.Shown<RateUsPopup>() is not null;
    }

    private void Open()
    {
        RateUsPopup.TryOpenVoid(force: false);
        _town.UntilShown<RateUsPopup>();
    }
}
