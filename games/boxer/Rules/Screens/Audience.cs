namespace RazoRadidEnter;

/// <summary>The spectators jump up at a knock-out, row after row, and longer at the last one.</summary>
public sealed class Audience : Component
{
    private const float Height = 0.3f, JumpTime = 0.16f, RowDelay = 0.09f;
    private const int Jumps = 2, LastJumps = 8;

    private readonly Hearing ears = new();
    private readonly List<(Transform Place, Vector3 Seat)> rows = [];

    protected override void OnEnable()
    {
        ears.Add(SendType.LevelCreateComplete, _ => FindRows());
        ears.Add(SendType.EnemyDeath, _ => Cheer(Jumps));
        ears.Add(SendType.GameWin, _ => Cheer(LastJumps));
    }

    protected override void OnDisable() => ears.Clear();

    private void FindRows()
    {
        rows.Clear();
        if (LevelMgr.Instance.LevelGO is not { IsDestroyed: false } arena) return;
        foreach (var part in arena.GetAllBelow<MeshRenderer>())
            if (part.Object.Name.EndsWith(" row", StringComparison.Ordinal)) rows.Add((part.Transform, part.Transform.LocalPosition));
    }

    private void Cheer(int jumps)
    {
        foreach (var (i, (place, rest)) in rows.Index())
        {
            place.KillTweens();
            place.LocalPosition = rest;
            place.LocalMoveYTo(rest.Y + Height, JumpTime).Delay(i % 4 * RowDelay).PingPong(jumps * 2);
        }
    }
}
