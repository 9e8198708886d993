using Moxa.Engine;

namespace Game.Utility;

public static class TransformExtensions
{
    extension(Transform transform)
    {
        /// <summary>Destroys the children, the last first.</summary>
        /// <param name="immediate">Now, and not when the frame ends.</param>
        /// <param name="saveFirst">So many stay.</param>
        public void DestroyAllChildren(bool immediate = false, int saveFirst = 0)
        {
            for (var i = transform.Children.Count - 1; i >= saveFirst; i--)
                if (immediate) transform.Children[i].Object.DestroyNow();
                else transform.Children[i].Object.Destroy();
        }

        /// <summary>Puts the object and all below it on a layer.</summary>
        public void ChangeLayersRecursively(int layer)
        {
            transform.Object.Layer = layer;
            foreach (var child in transform.Children) child.ChangeLayersRecursively(layer);
        }
    }
}
