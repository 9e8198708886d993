using Moxa.Engine;
using Moxa.Engine.Loading;

namespace Game.Utility;

public static class WorldExtensions
{
    extension(World world)
    {
        /// <summary>Makes objects from the files of content/ui and content/scenes.</summary>
        public SceneLoader Loader => (SceneLoader)world.Scenes.Source!;
    }
}
