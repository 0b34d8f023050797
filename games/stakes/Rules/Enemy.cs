using System.Collections;

namespace DuziRuzIvadu;

/// <summary>Wants its sheep.</summary>
public sealed class Enemy : Character
{
    /// <summary>So near is caught.</summary>
    private const float Reach = 0.62f;

    /// <summary>Seconds on one spot after which he has understood, and how large that spot is. Then he looks again now and then.</summary>
    private const float Patience = 0.35f, Spot = 0.25f, LookAgain = 0.4f;

    private const float FightTime = 1;

    /// <summary>Between two dots that lead to whom he hunts, and how far from both they end.</summary>
    private const float DotGap = 0.42f, DotEnd = 0.95f;

    private readonly List<SceneObject> hunt = [];
    private float still;
    private Vector3 spot;
    private bool hasGivenUp, hasBumped, hasCaught;

    /// <summary>One of the dots, to be copied, and the sign that says what he is.</summary>
    public SceneObject dot = null!, danger = null!;

    public override CharacterType cType => CharacterType.Enemy;

    protected override float Loudness => 0.8f;

    /// <summary>Nobody hunts what lies in a pit.</summary>
    protected override Vector2? Goal => hasGivenUp || Target == null || Target.Get<Character>() is { HasFallen: true } ? null : base.Goal;

    /// <summary>He looks at her, and as long as the fence is planted dots lead there.</summary>
    public void SetEnemyTarget(Transform target)
    {
        Target = target;
        foreach (var one in hunt) one.Destroy();
        hunt.Clear();
        LookTo(target.Position);
        var from = Transform.Position;
        var way = target.Position - Transform.Position;
        for (var at = DotEnd; at < way.Length() - DotEnd; at += DotGap)
        {
            var one = World.Instantiate(dot, from + Vector3.Normalize(way) * at + new Vector3(0, 0.08f, 0), dot.Transform.Rotation, Transform.Parent);
            one.SetActive(true);
            hunt.Add(one);
        }
    }

    /// <summary>The loss comes also when a script hides him meanwhile, or takes him away.</summary>
    public void CatchSheep(Sheep sheep) => TempGameManager.Instance!.StartRoutine(Catch(sheep));

    protected override void OnStart()
    {
        base.OnStart();
        GameWinAnimeEvent.Register(PlayAnimeFail);
        GameFailAnimeEvent.Register(PlayAnimeWin);
        ClickBtnTeachEvent.Register(() =>
        {
            danger.SetActive(false);
            foreach (var one in hunt) one.SetActive(false);
        });
    }

    protected override void OnRun()
    {
        foreach (var sheep in TempGameManager.Instance!.Flock)
            if (!hasCaught && !sheep.HasFallen && Vector3.Distance(sheep.Transform.Position, Transform.Position) < Reach
                && Agent.Area!.FindWay(Agent.Place, new(sheep.Transform.Position.X, sheep.Transform.Position.Z), []))
                CatchSheep(sheep);
        if (hasCaught || Target == null) return;
        if (Vector3.Distance(spot, Transform.Position) > Spot)
        {
            spot = Transform.Position;
            still = 0;
        }

        still += Clock.Delta;
        if (hasGivenUp)
        {
            if (still < LookAgain) return;
            // She may have come out.
            still = 0;
            hasGivenUp = !Agent.Area!.FindWay(Agent.Place, new(Target.Position.X, Target.Position.Z), []);
            if (!hasGivenUp) PlayAnimeRun();
            return;
        }

        if (still < Patience || Agent.CanReach || Goal is null) return;
        hasGivenUp = true;
        still = 0;
        Agent.Stop();
        PlayAnimeIdle();
        LookTo(Target.Position);
        if (hasBumped) return;
        hasBumped = true;
        TempGameManager.Instance!.Show(this);
        World.Sounds.Play("boing");
        World.Effects.Play("stars", Transform.Position + new Vector3(0, 1.6f, 0), 0.8f);
        Sprite.Object.Feel(Mood.Sad);
        Sprite.PunchScale(new(0.2f, -0.3f, 0.2f), 0.5f);
        foreach (var stake in World.FindAll<Obstacle>())
            if (stake.StopsWalkers && Vector3.Distance(stake.Transform.Position, Transform.Position) < 1) stake.Transform.ShakeTurn(new(12, 0, 12), 0.5f);
    }

    /// <summary>A cloud of dust and wool; then he howls.</summary>
    private IEnumerator Catch(Sheep sheep)
    {
        hasCaught = true;
        new SheepBeCatchedCommand().Execute();
        StopRun();
        sheep.StopRun();
        var cloud = FindSceneObject.FindChild(Transform, NameModel.FightCloud)!.Object;
        var punches = Voice(NameModel.AudioPunches);
        var howl = Voice(NameModel.AudioHowl);
        Fight(true);
        punches.Play();
        yield return Wait.Seconds(FightTime);
        SheepFailEvent.Trigger();
        punches.Stop();
        Fight(false);
        howl.Play();
        new SheepDeadCommand(Fate.Caught).Execute();

        void Fight(bool goesOn)
        {
            cloud.SetActive(goesOn);
            Sprite.Object.SetActive(!goesOn);
            sheep.Sprite.Object.SetActive(!goesOn);
        }
    }
}
