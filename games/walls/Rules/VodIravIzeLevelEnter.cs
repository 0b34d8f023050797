using System.Collections;

namespace VodIravIze;

public enum SoundType
{
    Btn,
    Dead,

    /// <summary>As long as one draws.</summary>
    DrawLine,
    Success,
}

public sealed class SoundManager : NumberedSounds<SoundManager, SoundType>;

/// <summary>Knows whether they run, and brings a level to its end.</summary>
public sealed class VodIravIzeLevelEnter : ComponentSingleton<VodIravIzeLevelEnter>
{
    private const float Silence = 0.6f, Feast = 1.5f, Pile = 1.6f, Closer = 0.23f;

    /// <summary>Holds the level.</summary>
    public SceneObject parentObj = null!;

    private Dictionary<string, Action> btnNames = [];
    private bool gameFlag = true;

    public static VodIravIzeLevelEnter Ins => Instance!;

    public int levelId { get; private set; } = 1;

    /// <summary>From the first wall on, until the end.</summary>
    public bool canMove { get; private set; }

    /// <summary>It has ended, well or badly.</summary>
    public bool CountOver => !gameFlag;

    /// <summary>The wall itself was pushed into the baker.</summary>
    public bool IsSmeared { get; private set; }

    public List<MonsterMove> Monsters { get; } = [];

    /// <summary>It has ended well.</summary>
    public bool IsWon { get; private set; }

    public void Init(int levelId, Dictionary<string, Action> btnNames, SceneObject levelPrefab, SceneObject playerObj)
    {
        this.levelId = levelId;
        this.btnNames = btnNames;
        LoadLevel(levelPrefab, playerObj);
    }

    /// <summary>The one who guards the cake comes last.</summary>
    public void LoadLevel(SceneObject levelPrefab, SceneObject playerObj)
    {
        var level = World.Instantiate(levelPrefab, parentObj.Transform);
        level.Transform.LocalScale = Vector3.One;
        level.Transform.LocalPosition = Vector3.Zero;
        World.Instantiate(playerObj, level.Transform);
    }

    /// <summary>A wall stands: off they go.</summary>
    public void Run()
    {
        if (canMove || !gameFlag) return;
        canMove = true;
        World.Sounds.Play("effort");
        GameSigns.HideHint(World, forGood: true);
        foreach (var monster in Monsters) monster.Run();
    }

    /// <summary>Somebody, or a wall, has come to the cake.</summary>
    /// <param name="thief">Null if it was a wall.</param>
    public void GameFail(MonsterMove? thief)
    {
        if (!gameFlag) return;
        gameFlag = false;
        canMove = false;
        IsSmeared = thief == null;
        SoundManager.Ins.PlaySoundByType(SoundType.Dead);
        var judge = GameDetermine.Ins;
        judge.Lose();
        foreach (var monster in Monsters.OrderByDescending(monster => monster == thief)) monster.Dive(judge.Cake.Position, monster == thief);
        CallLater(btnNames["Fail"], Pile);
        Log.Info("游戏失败***");
    }

    public void GameSuccess()
    {
        if (!gameFlag) return;
        gameFlag = false;
        canMove = false;
        IsWon = true;
        GameEntry.Of(World)?.IsWon = true;
        StartRoutine(FindOut());
    }

    /// <summary>A button of the level's own: the player gives up.</summary>
    public void ClickBack()
    {
        if (!gameFlag) return;
        gameFlag = false;
        canMove = false;
        SoundManager.Ins.PlaySoundByType(SoundType.Btn);
        btnNames["Fail"]();
        Log.Info("点击关闭");
    }

    /// <summary>Another one: from the beginning.</summary>
    public void ClickReset()
    {
        if (!gameFlag) return;
        SoundManager.Ins.PlaySoundByType(SoundType.Btn);
        btnNames["Reset"]();
        Log.Info("点击重置");
    }

    /// <summary>The one of the horde; the baker himself when nobody is left of it.</summary>
    public Transform NearestTo(Vector3 place)
    {
        var nearest = Monsters.Count > 0 ? Monsters[0].Transform : GameDetermine.Ins.Transform;
        foreach (var monster in Monsters)
            if (Vector3.DistanceSquared(monster.Transform.Position, place) < Vector3.DistanceSquared(nearest.Position, place)) nearest = monster.Transform;
        return nearest;
    }

    /// <summary>The wall tastes good. Nobody wanted a fight.</summary>
    private IEnumerator FindOut()
    {
        foreach (var monster in Monsters) monster.Stand();
        var baker = GameDetermine.Ins.Transform.Position;
        var first = NearestTo(baker);
        first.Object.Feel(Mood.Surprised);
        var eye = World.MainCamera!.Transform;
        var place = eye.Position;
        eye.MoveTo(Vector3.Lerp(place, first.Position, Closer), Silence * 0.7f).Ease(Ease.QuadInOut);
        yield return Wait.Seconds(Silence);
        World.Sounds.Play("munch");
        SoundManager.Ins.PlaySoundByType(SoundType.Success);
        foreach (var monster in Monsters) monster.Feast();
        GameDetermine.Ins.Win();
        World.Effects.Play("hearts", first.Position + new Vector3(0, 1.8f, 0.4f));
        World.Effects.Play("confetti", new(0.2f, 0.4f, 3));
        eye.MoveTo(place, 0.5f).Ease(Ease.QuadInOut);
        yield return Wait.Seconds(Feast);
        btnNames["Finish"]();
    }
}
