using Moxa.Engine;

namespace Game.DebugMenus;

/// <summary>An overlay for developers. In the game that players get, the overlay and its tabs do nothing.</summary>
public sealed class DebugMenu : Component;

public abstract class DebugMenuTab;

public sealed class DebugCatActionWindow : DebugMenuTab;
public sealed class DebugGraphicsWindow : DebugMenuTab;
public sealed class DebugInfoWindow : DebugMenuTab;
public sealed class DebugLogWindow : DebugMenuTab;
public sealed class DebugPopupOpenWindow : DebugMenuTab;
public sealed class DebugResourceWindow : DebugMenuTab;
