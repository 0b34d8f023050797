using Engine;

namespace ZozovevaReved;

/// <summary>The rival draws other wheels from time to time: what comes to his mind, or what is right.</summary>
public sealed class AILogic : Rider
{
    /// <summary>In units: how far the player may be ahead, and behind.</summary>
    private const float Ahead = 5, Behind = 7;

    private const float FirstWheels = 1;
    private const int RoundWheel = 0, Cog = 14, Flat = 12, SmallWheel = 11;

    private static readonly int[] Quick = [4, 5, 6, 8, 12, 13, 15, 18], Slow = [1, 3, 7, 10, 11];

    /// <summary>How often he knows what the ground wants.</summary>
    public float Skill = 0.5f;

    /// <summary>Seconds until he draws again, at least and at most.</summary>
    public float Shortest = 3, Longest = 6;

    private float changetime;
    private Ground? last;

    /// <summary>He is far behind, or too far ahead.</summary>
    public bool Chasemode { get; private set; }

    public bool Waitmode { get; private set; }

    public override float fspeed => base.fspeed + (Chasemode ? 2 : 0);

    protected override Color Chalk => Color.Rgb(0xFF8FA6);

    protected override void OnCreate() => Race.aicaozuo = this;

    protected override void OnUpdate()
    {
        if (Car == null || Race.cjkongzhiqi.gametype != 0 || !Race.cjkongzhiqi.Count.canCount) return;
        OnDismode();
        changetime -= Clock.Delta;
        var ground = Race.cjkongzhiqi.GroundAt(Z + 1.5f);
        // He looks at new ground for a moment.
        if (ground != last && Race.isgame) changetime = MathF.Min(changetime, World.Dice.Range(0.3f, 1) + (1 - Skill) * 2);
        last = ground;
        if (changetime > 0 && Tires is not null) return;
        changetime = World.Dice.Range(Shortest, Longest);
        ChangeTire(TireShapes.dataList[Choose(ground.Kind)]);
    }

    private void OnDismode()
    {
        var gap = Race.changjcaozuo.Z - Z;
        if (gap > Ahead) (Chasemode, Waitmode) = (true, false);
        else if (gap < -Behind) (Chasemode, Waitmode) = (false, true);
        else if (gap > -1) Waitmode = false;
        if (gap < -1) Chasemode = false;
    }

    private int Choose(GroundKind kind)
    {
        var dice = World.Dice;
        var knows = !Waitmode && dice.Chance(Chasemode ? MathF.Max(Skill, 0.8f) : Skill);
        return kind switch
        {
            GroundKind.Water or GroundKind.Fly or GroundKind.Wall or GroundKind.Ice =>
                knows ? dice.Pick(Quick) : dice.Chance(0.3f) ? dice.Pick(Quick) : dice.Pick(Slow),
            GroundKind.Stairs or GroundKind.Crates => knows ? Cog : dice.Range(0, TireShapes.dataList.Length),
            GroundKind.Trampoline when knows => SmallWheel,
            _ => knows ? RoundWheel : Waitmode ? Flat : dice.Range(0, 4),
        };
    }
}
