namespace Game.Protobuf;

/// <summary>Puts what the context knows into the object that asked for it.</summary>
public delegate void Found(object owner, long id, object? found);

/// <summary>
/// What a read of either format leaves for later: references that the context answers now, after the read or never, and
/// methods that run once everything has been read.
/// </summary>
public abstract class ObjectReader(IProtoContext? context)
{
    private readonly List<(object Owner, Action<object, IProtoContext?> Run)> _callbacks = [];
    private List<LateOwner>? _waiting;
    private Question? _spare;

    public IProtoContext? Context { get; } = context;

    /// <summary>Asks the context for an object of the reader's surroundings, known under the simple name of its type.</summary>
    public void AskContext<T>(object owner, string member, Found found, long id = 0) where T : class =>
        Ask<T>(ContextFor(owner, member), typeof(T).Name, owner, found, id);

    /// <summary>The context, which somebody forgot if there is none.</summary>
    public IProtoContext ContextFor(object owner, string member) => Context ?? throw new InvalidOperationException(
        $"{owner.GetType()}.{member} needs to know other objects: read it with a context that can find them.");

    /// <summary>Queues a method of an object that has been read. Inner objects end first, so theirs run first.</summary>
    public void WhenAllIsRead(object owner, Action<object, IProtoContext?> run) => _callbacks.Add((owner, run));

    internal void RunDeserializedCallbacks()
    {
        foreach (var (owner, run) in _callbacks) run(owner, Context);
    }

    internal void Ask<T>(IProtoContext context, string? key, object owner, Found found, long id = 0) where T : class
    {
        var question = _spare ?? new Question();
        _spare = null;
        question.Prepare(owner, id, found);
        context.GetReference<T>(typeof(T), key!, question.Answer);
        // A context answers once, so an answered question can serve the next reference.
        if (question.IsAnswered) _spare = question;
        else Wait(question);
    }

    internal void Wait(LateOwner late) => (_waiting ??= []).Add(late);

    /// <summary>An object took another's place while it was read: what still comes for the old one belongs to the new one.</summary>
    protected void Replace(object? old, object? now)
    {
        if (_waiting is null || old is null || now is null || ReferenceEquals(old, now)) return;
        foreach (var late in _waiting)
            if (ReferenceEquals(late.Owner, old)) late.Owner = now;
    }
}
