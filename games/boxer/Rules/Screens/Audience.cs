/*
 * Turns broadcast messages into hops, faces and clips for the children of the arena's "Fans".
 * LevelCreateComplete fills the list of them; while it is empty the reactions loop over nothing.
 * Cheer and Look set a mood and the moment it ends, after which OnUpdate brings back the smile and
 * the idle clip.
 */
namespace RazoRadidEnter;

/// <summary>The spectators: they jump up at a knock-out, are afraid for the player when he is hit, and never sit quite still.</summary>
public sealed class Audience : Component
{
    private const float Height = 0.45f, JumpTime = 0.17f, Wave = 0.05f, LittleHeight = 0.14f, MoodTime = 1.6f;
    private const int Jumps = 2, LastJumps = 12;

    private readonly Hearing ears = new();
    private readonly List<(Transform Place, Vector3 Seat)> fans = [];
    private float calmAt;

    protected override void OnEnable()
    {
        ears.Add(SendType.LevelCreateComplete, _ => FindFans());
        ears.Add(SendType.EnemyDeath, _ => Cheer(Jumps, Mood.Grin));
        ears.Add(SendType.GameWin, _ => Cheer(LastJumps, Mood.Grin));
        ears.Add(SendType.EnemyATK, _ => Look(Mood.Scared));
        ears.Add(SendType.PlayerDeath, _ => Look(Mood.Sad));
    }

    protected override void OnDisable() => ears.Clear();

    protected override void OnUpdate()
    {
        if (fans.Count == 0) return;
        if (calmAt > 0 && Clock.Time > calmAt)
        {
            Look(Mood.Smile);
            Act("idle");
        }

        // Now and then somebody cannot hold himself.
        if (!World.Dice.Chance(Clock.Delta * 3)) return;
        // The clock picks the fan: at 2 s with 10 of them, (int)14.6 % 10 gives index 4. One who
        // is off his seat is left alone, since Hop would cut his jump short.
        var (place, seat) = fans[(int)(Clock.Time * 7.3f) % fans.Count];
        if (place.LocalPosition == seat) Hop((place, seat), LittleHeight, 1, 0);
    }

    private void FindFans()
    {
        fans.Clear();
        if (LevelMgr.Instance.LevelGO is not { IsDestroyed: false } arena || arena.Transform.Find("Fans") is not { } seats) return;
        foreach (var fan in seats) fans.Add((fan, fan.LocalPosition));
        calmAt = 0;
    }

    private void Cheer(int jumps, Mood mood)
    {
        Look(mood);
        // Delays run 0, 0.25, 0.15, 0.05, 0.3, 0.2, 0.1 s and then repeat, so neighbours do not
        // rise together.
        foreach (var (i, fan) in fans.Index()) Hop(fan, Height, jumps, i * 5 % 7 * Wave);
        Act("cheer");
    }

    /// <summary>Those who can.</summary>
    private void Act(string motion)
    {
        foreach (var (place, _) in fans)
            if (place.Object.Get<ClipPlayer>() is { IsDestroyed: false } player) player.Play(motion, 0.15f);
    }

    private void Look(Mood mood)
    {
        foreach (var (place, _) in fans) place.Object.Feel(mood);
        // Zero stops the timer, so OnUpdate calms them once and not in each frame.
        calmAt = mood == Mood.Smile ? 0 : Clock.Time + MoodTime;
    }

    private static void Hop((Transform Place, Vector3 Seat) fan, float height, int jumps, float delay)
    {
        // Without the old tween gone and the seat restored, an interrupted jump would go on
        // pulling at the same place.
        fan.Place.KillTweens();
        fan.Place.LocalPosition = fan.Seat;
        fan.Place.LocalMoveYTo(fan.Seat.Y + height, JumpTime).Ease(Ease.QuadOut).Delay(delay).PingPong(jumps * 2);
    }
}
