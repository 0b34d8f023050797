using KeshPuzzlewick.Plugins.Corvid.XodaCore.Manager;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Update;
using KeshPuzzlewick.Scripts.Common;

namespace KeshPuzzlewick.Scripts.CSharp.Game;

/// <summary>Starts the game as a program of its own. Another component of its object shows how far that is.</summary>
public sealed class GameMain : Component
{
    protected override void OnStart()
    {
        GameManager.Instance.Init("MuseWit2", GameConst.GameFrameRate, GameConst.designWidth, GameConst.designHeight);
        DownloadView.EnableGM = false;
        Object.Add<DownloadView>().StartGame();
    }
}
