using Orvanta.EventTracker.Attributes;
using Orvanta.EventTracker.Collector;

namespace Orvanta.EventTracker.Tracker;

/// <summary>Sets the tracker up: install context, buffer and remote, then call <see cref="Init"/>.</summary>
/// <param name="setup">Receives each new collector.</param>
public sealed class EventTrackerInitializer(Func<IEventCollector, Task> setup) : IEventAttributesProvider
{
    private readonly OrderedDictionary<string, Func<IEventAttributes?>> _providers = [];
    private readonly OrderedDictionary<string, IEventAttributes> _attributes = [];
    private Func<IEventAttributes?> _mainProvider = DummyAttributes.Provider;
    private IEventBuffer _eventBuffer = DummyBuffer.Instance;
    private IEventRemote _eventRemote = DummyRemote.Instance;
    private TaskScheduler _taskScheduler = TaskScheduler.Default;

    /// <summary>Sets the provider of the attributes without a prefix. It is called for every event.</summary>
    public EventTrackerInitializer InstallContext(Func<IEventAttributes?>? provider)
    {
        _mainProvider = provider ?? DummyAttributes.Provider;
        return this;
    }

    /// <summary>Adds a block of attributes that never change.</summary>
    public EventTrackerInitializer InstallContext(string key, IEventAttributes? attributes)
    {
        _attributes[key] = attributes ?? DummyAttributes.Instance;
        return this;
    }

    /// <summary>Adds a block of attributes that can change. Their provider is called for every event.</summary>
    public EventTrackerInitializer InstallContext(string key, Func<IEventAttributes?>? provider)
    {
        _providers[key] = provider ?? DummyAttributes.Provider;
        return this;
    }

    public EventTrackerInitializer InstallScheduler(TaskScheduler scheduler)
    {
        _taskScheduler = scheduler;
        return this;
    }

    public EventTrackerInitializer InstallBuffer(IEventBuffer? buffer)
    {
        _eventBuffer = buffer ?? DummyBuffer.Instance;
        return this;
    }

    public EventTrackerInitializer InstallRemote(IEventRemote? remote)
    {
        _eventRemote = remote ?? DummyRemote.Instance;
        return this;
    }

    /// <returns>A task that ends when the events that waited in memory are in the buffer.</returns>
    public Task Init() => setup(new EventCollector(_eventBuffer, _eventRemote, this, _taskScheduler));

    public Task Reset()
    {
        _providers.Clear();
        _attributes.Clear();
        InstallContext(null).InstallBuffer(null).InstallRemote(null).InstallScheduler(TaskScheduler.Default);
        return setup(new EventCollectorDummy());
    }

    /// <summary>Adds the event's own attributes last, so that they replace context values of the same name.</summary>
    public IEventAttributes GetAttributes(IEventAttributes? extension)
    {
        var merged = new MergedAttributes();
        merged.Add(_mainProvider());
        foreach (var (key, block) in _attributes) merged.Add(new EventAttribute(key, block));
        foreach (var (key, provider) in _providers) merged.Add(new EventAttribute(key, provider() ?? DummyAttributes.Instance));
        merged.Add(extension);
        return merged;
    }

    private sealed class MergedAttributes : IEventAttributes
    {
        private readonly List<IEventAttribute> _list = [];

        public IEnumerable<IEventAttribute> Value => _list;

        public void Add(IEventAttributes? attributes)
        {
            foreach (var attribute in attributes?.Value ?? []) Add(attribute);
        }

        public void Add(IEventAttribute? attribute)
        {
            if (attribute is { Name: not null, Value: not null }) _list.Add(attribute);
        }
    }

    private sealed class DummyAttributes : IEventAttributes
    {
        public static readonly DummyAttributes Instance = new();
        public static readonly Func<IEventAttributes> Provider = () => Instance;

        public IEnumerable<IEventAttribute> Value => [];
    }

    private sealed class DummyBuffer : IEventBuffer
    {
        public static readonly DummyBuffer Instance = new();

        public void Stash(IEvent evt) => throw new EventException.BufferNotConfigured();
        public Task Flush(IEventRemote target) => Task.FromException(new EventException.BufferNotConfigured());
    }

    private sealed class DummyRemote : IEventRemote
    {
        public static readonly DummyRemote Instance = new();

        public Task Submit(IEnumerable<IEvent> events) => Task.FromException(new EventException.RemoteNotConfigured());
    }
}
