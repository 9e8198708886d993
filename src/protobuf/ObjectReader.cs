using System.Runtime.InteropServices;

namespace Game.Protobuf;

/// <summary>Assigns an object that the context has found to the owner that asked for it.</summary>
public delegate void Found(object owner, long id, object? found);

/// <summary>
/// The common part of the readers for both formats: references, which the context finds immediately, later or never, and callbacks that run
/// once everything has been read.
/// </summary>
public abstract class ObjectReader(IProtoContext? context, int expectedCallbacks)
{
    private readonly List<(object Owner, Action<object, IProtoContext?> Run)> _callbacks = new(expectedCallbacks);
    private readonly List<LateOwner> _waiting = [];
    private Question _question = new();

    public IProtoContext? Context { get; } = context;

    /// <summary>
    /// The containing object, such as the town, that the context found last. Most objects belong to the same town, so they can take it from
    /// here.
    /// </summary>
    public object? Surroundings { get; private set; }

    /// <summary>
    /// The number of unresolved references whose owner may still be replaced. An object that was read completely can't be replaced any
    /// more. The reader then removes its references from the list, or <see cref="Replace"/> would search them over and over.
    /// </summary>
    protected int Waiting
    {
        get => _waiting.Count;
        set => CollectionsMarshal.SetCount(_waiting, value);
    }

    /// <summary>Asks the context for an object that contains the owner, such as the town. Its key is the simple name of its type.</summary>
    public void AskContext<T>(object owner, string member, Found found, long id = 0) where T : class
    {
        var question = Ask<T>(ContextFor(owner, member), typeof(T).Name, owner, found, id);
        if (question.IsAnswered) Surroundings = question.Object;
    }

    /// <summary>Asks the context for the object that it knows under a key.</summary>
    public void AskContext<T>(object owner, string member, string key, Found found) where T : class =>
        Ask<T>(ContextFor(owner, member), key, owner, found);

    /// <summary>Lets an object make itself known to the context, before its members are read.</summary>
    public void BeforeMembers(object owner, Action<object, IProtoContext> run)
    {
        Surroundings = null;
        run(owner, ContextFor(owner, "Deserialize"));
    }

    /// <summary>Queues a method to run once everything has been read. Inner objects are read first, so their methods run first.</summary>
    public void WhenAllIsRead(object owner, Action<object, IProtoContext?> run) => _callbacks.Add((owner, run));

    /// <summary>When an object was replaced while it was read, redirects its unresolved references to the new one.</summary>
    public T Replace<T>(object? old, T now) where T : class
    {
        if (old is not null && !ReferenceEquals(old, now))
            foreach (var late in _waiting)
                if (ReferenceEquals(late.Owner, old)) late.Owner = now;
        return now;
    }

    internal void RunDeserializedCallbacks()
    {
        foreach (var (owner, run) in _callbacks) run(owner, Context);
    }

    /// <summary>Returns the context. Throws if the caller hasn't passed one.</summary>
    internal IProtoContext ContextFor(object owner, string member) => Context ?? throw new InvalidOperationException(
        $"{owner.GetType()}.{member} needs to know other objects: read it with a context that can find them.");

    internal Question Ask<T>(IProtoContext context, string? key, object owner, Found found, long id = 0) where T : class
    {
        // A context answers each question only once, so the object of an answered question can be used again.
        var question = _question.IsAnswered ? _question : _question = new Question();
        question.Prepare(owner, id, found);
        context.GetReference<T>(typeof(T), key!, question.Answer);
        if (!question.IsAnswered) Wait(question);
        return question;
    }

    internal void Wait(LateOwner late) => _waiting.Add(late);
}
