/*
 * Setup stores the slot's content and draws the cat, its energy and the parts that depend on
 * IsSummoned. OnFrame then compares the content's current energy with the amount last drawn, and a
 * click goes up to the enclosing ThSelectTeamPopup. Setup has to run before ShowEnergy or the
 * first frame, because both read Content, which is null until then.
 */
using Game.UI.Common;
using Moxa.Engine;
using Moxa.Engine.Ui;

namespace Game.UI.TreasureHunting.SelectTeam;

/// <summary>One place in the team, with a cat or without.</summary>
public sealed class TeamSlotView : UiComponent, IContentSetup<CatStatus.Content>, IIndexSetup
{
    [SceneField] private CatView _catView = null!;
    [SceneField] private List<SceneObject> _shownWithCat = [];
    [SceneField] private SceneObject _energy = null!;
    [SceneField] private Label _energyLabel = null!;

    /// <summary>
    /// The amount that the label shows now, kept so that a frame without a change formats no text.
    /// </summary>
    private long _shownEnergy;

    public CatStatus.Content Content { get; private set; } = null!;

    public void Setup(CatStatus.Content content)
    {
        Content = content;
        _catView.Setup(content);
        UpdateEnergy();
        foreach (var part in _shownWithCat) part.SetActive(content.IsSummoned);
        Object.Get<Selectable>()!.Interactable = content.IsSummoned;
    }

    public void SetupName(string prefix, int index)
    {
        Object.Name = $"{prefix}_{index}";
        _catView.SetupName(prefix, index);
    }

    /// <summary>
    /// Combines the caller's wish with IsSummoned at the moment of the call, so a slot without a
    /// summoned cat hides its energy even for true.
    /// </summary>
    public void ShowEnergy(bool isVisible) => _energy.SetActive(isVisible && Content.IsSummoned);

    public void HandleClick() => Object.InParents<ThSelectTeamPopup>()!.HandleSlotClick(this);

    // The cat goes on resting while the player chooses the others.
    protected override void OnFrame(float seconds)
    {
        if (Content.EnergyCurrent != _shownEnergy) UpdateEnergy();
    }

    private void UpdateEnergy()
    {
        _shownEnergy = Content.EnergyCurrent;
        _energyLabel.Text = _shownEnergy.FormatCounterText();
    }
}
