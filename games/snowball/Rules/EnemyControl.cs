namespace ZizuVere;

/// <summary>Rolls about until it has enough, then goes to its way. It never looks out for others.</summary>
public sealed class EnemyControl : Racer
{
    private const float ChangeDirEvery = 2;

    private Vector2 dir;
    private float timerChangeDir, thisTimeCollectNum;
    private Stretch? current;

    protected override Vector2 Wanted => Race.HasBegun ? dir : Vector2.Zero;

    /// <summary>He is at the flag before all others.</summary>
    public void GameOver_thisWin() => Race.Arrive(this);

    protected override void OnFixedUpdate()
    {
        if (Race.HasBegun) Decide();
        base.OnFixedUpdate();
    }

    protected override void OnHit(Racer by)
    {
        current = null;
        if (by is PlayerControl player) player.Bonk(Transform.Position);
    }

    /// <summary>He waits for a lift only when nobody else does.</summary>
    protected override bool Takes(JiGuan ride) => ride.IsForEverybody;

    private void Decide()
    {
        var here = Stretch;
        if (!here.IsField)
        {
            // With snow on, without it back for more.
            dir = new(0, CollectNum > 0 || here.WayOf(this) is { IsDone: true } ? 1 : -1);
            current = null;
            return;
        }

        if (here != current)
        {
            (current, thisTimeCollectNum, timerChangeDir) = (here, World.Dice.Range(0.5f, 0.8f) * maxCollectNum, ChangeDirEvery);
        }

        var next = Race.Next(here, 1);
        var way = next.WayOf(this);
        if (next == here || next.IsField || way is { IsDone: true } || CollectNum > thisTimeCollectNum)
        {
            var goal = next.Rides.Find(ride => ride.IsForEverybody && ride.IsFree) is { } free ? new(free.Start.X, free.Start.Z)
                : new Vector2(way == null ? 0 : way.Transform.Position.X, way == null && next.Rides.Count > 0 ? here.Middle : here.To + 1);
            dir = Vector2.Normalize(goal - Place);
            return;
        }

        timerChangeDir += Clock.FixedStep;
        var (width, depth) = (here.HalfWidth * 2, here.To - here.From);
        if (MathF.Abs(Place.X) > 0.375f * width || MathF.Abs(Place.Y - here.Middle) > depth / 3) dir = Vector2.Normalize(new Vector2(0, here.Middle) - Place);
        else if (timerChangeDir > ChangeDirEvery)
        {
            timerChangeDir = 0;
            dir = Vector2.Normalize(new(World.Dice.Range(-1f, 1), World.Dice.Range(-1f, 1) + 0.001f));
        }
    }
}
