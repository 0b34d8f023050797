/*
 * Shows a stored notice and swaps it for the one that the asset loader delivers. The page loads
 * the bundles and then creates a Board, whose routine runs the exchange as a row of waits. IsNew
 * marks the end of it, for the player "try" and for the clean-up.
 */
using System.Collections;
using Zuz.Base;

namespace Client.Gallery;

/// <summary>A notice as it came with the program. The update service has a newer one, which arrives while one looks.</summary>
internal sealed class BundlesPage : Page
{
    public override string Name => "bundles";

    public override string About => "a notice is replaced by a newer one from the update service";

    public override Tile Tile => new("News Board", "megaphone", "teal");

    public override IReadOnlyDictionary<string, Action<Stage>> Players { get; } = new Dictionary<string, Action<Stage>>
    {
        ["try"] = stage => stage.Until(() => stage.World.Find<Board>()!.IsNew, 60, "a newer notice"),
    };

    public override void Build(World world, int level)
    {
        LuaPage.LoadBundles(world);
        world.Create<Board>("Board");
    }

    private sealed class Board : Component
    {
        private const string Notice = "scenes/notice";
        private const float ReadingTime = 2;

        public bool IsNew;

        protected override void OnStart() => StartRoutine(Show());

        private IEnumerator Show()
        {
            var old = World.Instantiate(World.Assets.Get<SceneObject>(Notice));
            yield return ReadingTime;
            yield return Wait.Until(() => AssetLoader.IsReady);
            object? found = null;
            // The callback hands the asset over through the captured variable, which the next wait
            // watches.
            AssetLoader.LoadAssetAsync(Notice, "", asset => found = asset);
            yield return Wait.Until(() => found is not null);
            // The old notice stays up until its successor is there; no wait lies between the two
            // steps.
            old.Destroy();
            World.Instantiate((SceneObject)found!);
            World.Effects.Play("confetti", new(0, 3, 0));
            IsNew = true;
        }

        protected override void OnDestroy()
        {
            // A board that goes before the exchange has finished unloads nothing.
            if (IsNew) AssetLoader.UnloadAssetBundle(Notice, false);
        }
    }
}
