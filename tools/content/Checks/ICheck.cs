
namespace Moxa.Content.Checks;

/// <summary>Looks for one kind of mistake.</summary>
public interface ICheck
{
    IEnumerable<Problem> Find(Contents contents);
}
