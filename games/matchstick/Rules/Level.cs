using Brisk;
using BriskHuoChaiRen.Script.Collision;
using BriskHuoChaiRen.Script.Data;
using BriskHuoChaiRen.Script.Manager.Main;
using Events = BriskHuoChaiRen.Script.Manager.EventManager.EventManager;

namespace BriskHuoChaiRen.Script.Level;

/// <summary>The root of a level. When the line is drawn, it counts down to its end.</summary>
public sealed class Level : BriskLevel<Level>
{
    /// <summary>The game itself: camera, sounds, pencil and signs.</summary>
    public SceneObject Main = null!;

    /// <summary>A line that helps, for players who show how it goes.</summary>
    public List<Vector2> Answer = [];

    /// <summary>Shows such a line until one is drawn.</summary>
    public SceneObject? Guide;

    /// <summary>To everybody; else only to those who have lost here again and again.</summary>
    public bool ShowsGuide;

    [NotStored] public int levelId = 1;
    [NotStored] public string dataDes = "";
    [NotStored] public string levelStr = "";
    [NotStored] public Action? ResetCallBack;

    private LevelStruct _levelStruct = new();

    private static MainManager Game => MainManager.Instance!;

    public void LevelStart()
    {
        if (Guide != null) Guide.SetActive(false);
        Game.MainUI.CountDown.Object.SetActive(true);
        Game.MainUI.Light(_levelStruct.CountDown);
        foreach (var one in Object.GetAllBelow<CollisionToEnd>())
            if (one.isOverOrNext) one.Object.Feel(Mood.Scared);
        CallLater(Daojishi, 0, 1);
    }

    public void ResetLevel()
    {
        MainManager.Instance = null;
        ResetCallBack?.Invoke();
    }

    protected override void OnStart()
    {
        if (MainManager.Instance == null) World.Instantiate(Main, Transform);
        _levelStruct = new(Game.Levels.GetLevelStruct(levelId));
        if (Guide != null) Guide.SetActive(ShowsGuide || keshBriskHuoChaiRenEnter.Instance.NeedsHelp);
        Game.MainUI.Object.SetActive(true);
        Events.AddEvent(MainManager.StartEvent, LevelStart);
        Game.MainUI.LevelDescription.Content = dataDes;
        Game.MainUI.LevelIndex.Content = levelStr == "" ? "" : $"{levelStr}: {levelId}";
        Game.DestroyLine();
        Game.GameStart = false;
        Game.LevelIsOver = false;
        Game.PlayMusic(Game.Audios.GameBGM);
    }

    private void Daojishi()
    {
        if (!Game.LevelIsOver && _levelStruct.CountDown > 0)
        {
            Game.MainUI.CountDown.Content = $"{_levelStruct.CountDown--}";
            Game.MainUI.CountDown.Transform.PunchScale(new(0.25f), 0.3f);
            return;
        }

        CancelCalls();
        Game.MainUI.CountDown.Object.SetActive(false);
        if (Game.LevelIsOver) return;
        if (_levelStruct.NextLevelOrOver)
        {
            Game.Celebrate();
            keshBriskHuoChaiRenEnter.Instance.Finish();
        }
        else keshBriskHuoChaiRenEnter.Instance.Fail();
    }
}
