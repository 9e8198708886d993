using System.Collections;
using System.Numerics;
using Moxa.Engine.Space;

namespace Moxa.Engine;

/// <summary>
/// An object's position, rotation and scale, and its place among the other objects. Space is left-handed: x to the right, y up, z forward.
/// Angles are degrees, turned about z, then x, then y.
/// </summary>
public class Transform : Component
{
    private List<Transform> _children = [];
    private bool _childrenAreRead;
    private bool _isStale = true;
    private Matrix4x4 _matrix;

    public Transform? Parent { get; private set; }
    public ChildList Children => new(this);

    [SceneField]
    public Vector3 LocalPosition { get; set { field = value; Invalidate(); } }
    [SceneField]
    public Quaternion LocalRotation { get; set { field = value; Invalidate(); } } = Quaternion.Identity;
    [SceneField]
    public Vector3 LocalScale { get; set { field = value; Invalidate(); } } = Vector3.One;

    public Vector3 LocalEuler
    {
        get => Angles.FromRotation(LocalRotation);
        set => LocalRotation = Angles.ToRotation(value);
    }

    /// <summary>The matrix from the object's own space to the world's, for row vectors.</summary>
    public Matrix4x4 Matrix
    {
        get
        {
            if (!_isStale) return _matrix;
            _matrix = Matrix4x4.CreateScale(LocalScale) * Matrix4x4.CreateFromQuaternion(LocalRotation) * Matrix4x4.CreateTranslation(
                LocalPosition);
            if (Parent is not null) _matrix *= Parent.Matrix;
            _isStale = false;
            return _matrix;
        }
    }

    public Vector3 Position
    {
        get => Matrix.Translation;
        set => LocalPosition = Parent is null ? value : Parent.ToLocal(value);
    }

    public Quaternion Rotation
    {
        get => Parent is null ? LocalRotation : Parent.Rotation * LocalRotation;
        set => LocalRotation = Parent is null ? value : Quaternion.Inverse(Parent.Rotation) * value;
    }

    public Vector3 Euler
    {
        get => Angles.FromRotation(Rotation);
        set => Rotation = Angles.ToRotation(value);
    }

    /// <summary>The product of its own and all parents' scales; exact unless a rotated object has an unevenly scaled parent.</summary>
    public Vector3 Scale => Parent is null ? LocalScale : Parent.Scale * LocalScale;

    public Vector3 Forward => Vector3.Transform(Vector3.UnitZ, Rotation);
    public Vector3 Right => Vector3.Transform(Vector3.UnitX, Rotation);
    public Vector3 Up => Vector3.Transform(Vector3.UnitY, Rotation);

    public Vector3 ToWorld(Vector3 local) => Vector3.Transform(local, Matrix);

    public Vector3 ToLocal(Vector3 world) =>
        Matrix4x4.Invert(Matrix, out var inverse) ? Vector3.Transform(world, inverse) : Vector3.Zero;

    /// <summary>The object's index among its siblings. On screens, the last sibling is drawn on top.</summary>
    public int SiblingIndex
    {
        get => Parent?._children.IndexOf(this) ?? Object.Scene.RootList.IndexOf(Object);
        set
        {
            if (Parent is null) Move(Object.Scene.RootList, Object, value);
            else
            {
                Move(Parent.OwnChildren(), this, value);
                Parent.OnChildrenChanged();
            }
        }
    }

    public void SetAsFirstSibling() => SiblingIndex = 0;
    public void SetAsLastSibling() => SiblingIndex = int.MaxValue;

    /// <summary>
    /// Moves the object under another one, or to the root of its scene. With <paramref name="keepWorldPlace"/> it stays where it is in the
    /// world; otherwise it keeps its local position, rotation and scale.
    /// </summary>
    public void SetParent(Transform? parent, bool keepWorldPlace = true)
    {
        if (parent == Parent) return;
        for (var above = parent; above is not null; above = above.Parent)
            if (above == this) throw new InvalidOperationException($"{Object.Name} can't stand under itself.");
        var (position, rotation, scale) = (Position, Rotation, Scale);
        var scene = Object.Scene;
        LeaveChildren();
        Parent = null;
        if (parent is null) Object.EnterScene(scene);
        else
        {
            Object.LeaveSceneForParent();
            Attach(parent);
        }
        Invalidate();
        if (keepWorldPlace)
        {
            (Position, Rotation) = (position, rotation);
            LocalScale = Divide(scale, parent?.Scale ?? Vector3.One);
        }
        Object.Refresh();
    }

    /// <summary>The object below with this path, such as "Roof/Chimney", or null.</summary>
    public Transform? Find(string path)
    {
        var here = this;
        foreach (var name in path.Split('/'))
        {
            here = here._children.Find(c => c.Object.Name == name);
            if (here is null) return null;
        }
        return here;
    }

    /// <summary>Called when the object was attached to a parent.</summary>
    protected virtual void OnAttached() { }

    /// <summary>Called when children were added, removed or reordered.</summary>
    protected virtual void OnChildrenChanged() { }

    internal void Attach(Transform parent)
    {
        Parent = parent;
        parent.OwnChildren().Add(this);
        OnAttached();
        parent.OnChildrenChanged();
    }

    /// <summary>Removes the object from its parent's list of children. <see cref="Parent"/> stays as it is.</summary>
    internal void LeaveChildren()
    {
        if (Parent is null || !Parent.OwnChildren().Remove(this)) return;
        Parent.OnChildrenChanged();
    }

    protected void Invalidate()
    {
        // Below a stale object everything is stale already.
        if (_isStale) return;
        _isStale = true;
        foreach (var child in _children) child.Invalidate();
    }

    /// <summary>The list of children, for changes. It is a copy if someone may still be enumerating the old list.</summary>
    private List<Transform> OwnChildren()
    {
        if (_childrenAreRead) _children = [.. _children];
        _childrenAreRead = false;
        return _children;
    }

    private static void Move<T>(List<T> list, T item, int index)
    {
        if (!list.Remove(item)) return;
        list.Insert(Math.Clamp(index, 0, list.Count), item);
    }

    private static Vector3 Divide(Vector3 a, Vector3 b) =>
        new(b.X == 0 ? 0 : a.X / b.X, b.Y == 0 ? 0 : a.Y / b.Y, b.Z == 0 ? 0 : a.Z / b.Z);

    /// <summary>Children in order. They may be moved and destroyed during an enumeration.</summary>
    public readonly struct ChildList(Transform parent) : IReadOnlyList<Transform>
    {
        public int Count => parent._children.Count;
        public Transform this[int index] => parent._children[index];

        public List<Transform>.Enumerator GetEnumerator()
        {
            parent._childrenAreRead = true;
            return parent._children.GetEnumerator();
        }

        IEnumerator<Transform> IEnumerable<Transform>.GetEnumerator() => GetEnumerator();
        IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
    }
}
