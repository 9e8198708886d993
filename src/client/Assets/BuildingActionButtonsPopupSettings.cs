using Moxa.Engine.Drawing;
using Shared.Assets;
using Shared.GameArea.Items;

namespace Game.Assets;

/// <summary>The text and picture of the button that opens a building's own function.</summary>
public sealed record ActionButtonSettings
{
    public ItemCategory Category { get; init; }
    public string NameTextId { get; init; } = "";

    /// <summary>For buildings that produce something: the text key of the product's title.</summary>
    public string ResourceNameId { get; init; } = "";

    public bool IsActive { get; init; } = true;
    public Sprite? Sprite { get; init; }

    public TextId Name => TextId.Parse(NameTextId);
}

public sealed record BuildingActionButtonsPopupSettings
{
    public IReadOnlyList<ActionButtonSettings> ActionButtonsSettings { get; init; } = [];

    /// <summary>The settings for this kind of building, or else the first.</summary>
    public ActionButtonSettings GetActionButtonSettings(BuildingItem model) =>
        ActionButtonsSettings.FirstOrDefault(button => button.Category == model.ItemCategory
            && (model.ItemCategory != ItemCategory.Extraction || button.ResourceNameId == model.ResourceItem?.TitleID.Key))
        ?? ActionButtonsSettings[0];
}
