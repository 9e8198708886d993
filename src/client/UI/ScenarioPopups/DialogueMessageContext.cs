using Moxa.Engine.Drawing;

namespace Game.UI.ScenarioPopups;

/// <summary>One line of a dialogue.</summary>
/// <param name="NameId">The speaker's name, which isn't shown.</param>
/// <param name="IconId">The name of a cat's model, or one of the speakers of <see cref="DialogueIconHelper"/>.</param>
public readonly record struct DialogueMessageContext(string TextId, string? NameId, string IconId)
{
    public Sprite? Icon => DialogueIconHelper.GetIcon(IconId);
}
