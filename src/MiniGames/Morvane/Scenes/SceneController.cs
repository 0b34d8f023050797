using Morvane;
using ZaviZaror;

namespace ZaviZaror
{
    /// <summary>Knows which scene is at work, and goes from one to the next.</summary>
    public interface ISceneController
    {
        IBaseScene? CurScene { get; }

        /// <summary>The present scene if it is of that very class, else null.</summary>
        T? GetScene<T>() where T : class, IBaseScene;

        /// <summary>Takes the place of the present scene, without any change of what one sees.</summary>
        void AttachScene(Type sceneType);

        /// <summary>Goes to another scene of the game's world.</summary>
        /// <param name="sceneName">Also that of the class that goes with it; without one a usual class takes its place.</param>
        void LoadScene(string sceneName);

        /// <summary>The scene bears the name of its class.</summary>
        void LoadScene(Type sceneType);

        /// <summary>The same, for whoever wants to wait until it is there.</summary>
        IOperation LoadSceneAsync(Type sceneType);
    }
}

namespace Morvane
{
    /// <inheritdoc cref="ISceneController"/>
    public sealed class SceneController : ISceneController
    {
        private static readonly PerGame<SceneController> One = new(() => new());

        private Change? change;

        private SceneController() => World.Current.Scenes.Loaded += OnSceneLoaded;

        /// <summary>Each game has its own.</summary>
        public static ISceneController Instance => One.Value;

        /// <summary>For scenes that no class goes with.</summary>
        public static Type? Usual { get; set; }

        public IBaseScene? CurScene { get; private set; }

        public T? GetScene<T>() where T : class, IBaseScene => CurScene?.SceneName == typeof(T).Name ? CurScene as T : null;

        public void AttachScene(Type sceneType)
        {
            if (!IsScene(sceneType)) Engine.Log.Error("附加场景失败");
            else CurScene = Make(sceneType);
        }

        public void LoadScene(string sceneName) =>
            Load(Find(sceneName) ?? Usual ?? throw new ArgumentException($"No class goes with the scene '{sceneName}'."), sceneName);

        public void LoadScene(Type sceneType) => Load(sceneType, sceneType.Name);

        public IOperation LoadSceneAsync(Type sceneType) => Load(sceneType, sceneType.Name);

        /// <summary>A class of scenes by its full name.</summary>
        public static Type? Find(string fullName) =>
            GameLibraries.Find(fullName) is { } type && IsScene(type) ? type : null;

        private static bool IsScene(Type type) => type.IsSubclassOf(typeof(BaseScene)) && !type.IsAbstract;

        private static IBaseScene Make(Type type) => (IBaseScene)Activator.CreateInstance(type)!;

        private Change Load(Type type, string name)
        {
            if (!IsScene(type)) throw new ArgumentException($"{type.Name} is no scene.");
            var world = World.Current;
            var next = world.Scenes.Find(name);
            CurScene?.Destroy();
            change = new(next);
            // What the new scene is built of already belongs to it.
            world.Post(() => CurScene = Make(type));
            world.Scenes.Load(next);
            return change;
        }

        /// <summary>Others may load scenes as well: those are not ours.</summary>
        private void OnSceneLoaded(Scene scene, bool isBeside)
        {
            if (change is not { IsDone: false } own || own.To != scene) return;
            own.IsDone = true;
            World.Current.Assets.DropUnused();
            CurScene!.Init();
        }

        private sealed class Change(Scene to) : IOperation
        {
            public Scene To { get; } = to;

            public bool IsDone { get; set; }
        }
    }
}
