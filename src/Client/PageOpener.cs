using Client.Games;
using Client.Start;
using Zuz.Base;

namespace Client;

/// <summary>Opens pages above the client, and comes back to it. The scripts of the home screen call it.</summary>
public static class PageOpener
{
    private const int PageHeight = 10;

    public static IReadOnlyList<Page> All => Page.All;

    /// <summary>What the player has opened last. Scripts that begin anew after a page lead back to it.</summary>
    public static Page? Latest => World.Current.System<Opened>().Latest;

    public static int CountLevels(Page page) => page is GamePage game ? game.Levels : 1;

    /// <param name="opened">When the page can be seen.</param>
    /// <param name="left">When the player has left it.</param>
    public static void Open(string name, int level, Action opened, Action left)
    {
        var client = World.Current;
        var page = Page.Find(name) ?? throw new ArgumentException($"There is no page '{name}'.");
        // Two quick taps on two tiles: the first one counts.
        var place = client.System<Opened>();
        if (place.IsTaken) return;
        place.IsTaken = true;
        place.Latest = page;
        // Not in the middle of the press that asks for it.
        client.Post(() =>
        {
            if (page is GamePage game) OpenGame(client, game, level, opened, left);
            else OpenGallery(client, page, level, opened, left);
        });
    }

    private static void OpenGame(World client, GamePage page, int level, Action opened, Action left)
    {
        var host = GameHost.Of(client);
        var back = WayBack.Above(client, () => client.Post(host.Quit));
        back.IsOpen = () => page.IsSeen;
        back.Opened = () =>
        {
            back.Sign.Object.SetActive(!page.HasWayBack);
            opened();
        };
        host.Left += Leave;
        host.Open(page, level);

        void Leave()
        {
            host.Left -= Leave;
            back.World.Close();
            client.System<Opened>().IsTaken = false;
            left();
        }
    }

    private static void OpenGallery(World client, Page page, int level, Action opened, Action left)
    {
        Texture? picture = null;
        if (page.RunsScripts)
        {
            picture = client.Device.Photograph(client.Device.PixelScale);
            opened = left = () => { };
            ClientScenes.EndScripts(client);
        }

        var world = new World(parent: client);
        client.Device.Worlds.Add(world, PageHeight);
        var isLeft = false;
        WayBack? back = null;
        back = WayBack.Above(client, () => client.Post(GoBack));
        back.IsOpen = () => IsSeenAbove(client);
        back.Opened = opened;
        if (picture != null) back.Cover(picture);
        try
        {
            using (world.Use()) page.Build(world, level);
        }
        catch (Exception error)
        {
            Log.Exception(error);
            Leave();
        }

        // The sign lies over that of a game which the page itself has opened, and leads where that one would.
        void GoBack()
        {
            if (!world.IsClosed && GameEntry.Above(world) is { } game)
            {
                // The page shall hear of a win that is still being cheered.
                if (game.IsWon) game.Success();
                game.Close();
                // Some pages have nothing else to show.
                if (world.MainCamera != null) return;
            }

            Leave();
        }

        void Leave()
        {
            if (isLeft) return;
            isLeft = true;
            if (!page.RunsScripts)
            {
                End();
                return;
            }

            // Both in one frame: between them there would be nothing to see.
            client.Post(End);
            client.Scenes.Load(ClientScenes.Scripts);
        }

        void End()
        {
            // The bundle manager of a page takes the lists of bundles along, and the client may not get them again: by now something newer can be
            // published in their place.
            var published = AssetBundleManager.hashRemote;
            var shipped = AssetBundleManager.hashShippedAssets;
            world.Close();
            AssetBundleManager.hashRemote = published;
            AssetBundleManager.hashShippedAssets = shipped;
            back!.World.Close();
            client.Assets.DropUnused();
            client.System<Opened>().IsTaken = false;
            left();
        }
    }

    /// <summary>A page may still load its scripts, or a game that it shows.</summary>
    private static bool IsSeenAbove(World client)
    {
        var shown = client.Device.Worlds;
        for (var i = 0; i < shown.Count; i++)
            if (shown[i] != client && shown[i].MainCamera != null) return true;
        return false;
    }

    /// <summary>Whether a page is open above the client, or on its way.</summary>
    private sealed class Opened : WorldSystem
    {
        public bool IsTaken { get; set; }

        public Page? Latest { get; set; }
    }
}
