/*
 * Names who speaks in a dialogue and turns a text id into a message of that speaker.
 */
using Game.UI.ScenarioPopups;

namespace Game.App.Scenarios.Story;

/// <summary>A speaker in dialogues.</summary>
/// <param name="IconId">The name of a cat's model, or of another speaker.</param>
public readonly record struct Speaker(string IconId)
{
    public static Speaker Lucky => new("CatLucky");
    public static Speaker Kitty => new("CatKitty");
    public static Speaker Moon => new("CatMoon");
    public static Speaker Monk => new("CatMonk");
    public static Speaker Bat => new("CatBat");
    public static Speaker Elf => new("CatElf");
    public static Speaker GiftBox => new(DialogueIconHelper.GiftBoxActorName);
    public static Speaker EvilEyes => new(DialogueIconHelper.EvilEyesActorName);

    /// <summary>
    /// An id that starts with '#' passes null as the second argument; any other passes itself in
    /// angle brackets, as CatLucky does.
    /// </summary>
    public DialogueMessageContext Says(string textId) => new(textId, IconId.StartsWith('#') ? null : $"<{IconId}>", IconId);
}
