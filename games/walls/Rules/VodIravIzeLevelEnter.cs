using System.Collections;

namespace VodIravIze;

/// <summary>Knows whether they run, and brings a level to its end.</summary>
public sealed class VodIravIzeLevelEnter : Component
{
    private const float Silence = 0.6f, Feast = 1.5f, Pile = 1.6f, Closer = 0.23f;

    private bool gameFlag = true;

    public static VodIravIzeLevelEnter Ins => Only<VodIravIzeLevelEnter>.Instance!;

    public int levelId { get; private set; } = 1;

    /// <summary>From the first wall on, until the end.</summary>
    public bool canMove { get; private set; }

    /// <summary>It has ended, well or badly.</summary>
    public bool CountOver => !gameFlag;

    /// <summary>The wall itself was pushed into the baker.</summary>
    public bool IsSmeared { get; private set; }

    public List<MonsterMove> Monsters { get; } = [];

    public void Init(int levelId) => this.levelId = levelId;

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
        (gameFlag, canMove, IsSmeared) = (false, false, thief == null);
        World.Sounds.Play("splash");
        var judge = GameDetermine.Ins;
        judge.Lose();
        foreach (var monster in Monsters.OrderByDescending(monster => monster == thief)) monster.Dive(judge.Cake.Position, monster == thief);
        CallLater(VodIravIzeEnter.Instance.Fail, Pile);
    }

    public void GameSuccess()
    {
        if (!gameFlag) return;
        (gameFlag, canMove) = (false, false);
        StartRoutine(FindOut());
    }

    /// <summary>A button of the level's own: the player gives up.</summary>
    public void ClickBack()
    {
        if (!gameFlag) return;
        (gameFlag, canMove) = (false, false);
        VodIravIzeEnter.Instance.Fail();
    }

    /// <summary>Another one: from the beginning.</summary>
    public void ClickReset()
    {
        if (gameFlag) VodIravIzeEnter.Instance.Reset();
    }

    public MonsterMove NearestTo(Vector3 place)
    {
        var nearest = Monsters[0];
        foreach (var monster in Monsters)
            if (Vector3.DistanceSquared(monster.Transform.Position, place) < Vector3.DistanceSquared(nearest.Transform.Position, place)) nearest = monster;
        return nearest;
    }

    protected override void OnCreate() => Only<VodIravIzeLevelEnter>.Instance = this;

    /// <summary>The wall tastes good. Nobody wanted a fight.</summary>
    private IEnumerator FindOut()
    {
        foreach (var monster in Monsters) monster.Stand();
        var baker = GameDetermine.Ins.Transform.Position;
        var first = NearestTo(baker);
        first.Object.Feel(Mood.Surprised);
        var eye = World.MainCamera!.Transform;
        var place = eye.Position;
        eye.MoveTo(Vector3.Lerp(place, first.Transform.Position, Closer), Silence * 0.7f).Ease(Ease.QuadInOut);
        yield return Wait.Seconds(Silence);
        World.Sounds.Play("munch");
        foreach (var monster in Monsters) monster.Feast();
        GameDetermine.Ins.Win();
        World.Effects.Play("hearts", first.Transform.Position + new Vector3(0, 1.8f, 0.4f));
        World.Effects.Play("fireworks", new(0, 3, 4));
        World.Effects.Play("confetti", new(0.2f, 0.4f, 3));
        eye.MoveTo(place, 0.5f).Ease(Ease.QuadInOut);
        yield return Wait.Seconds(Feast);
        VodIravIzeEnter.Instance.Finish();
    }
}
