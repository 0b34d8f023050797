/*
 * Moves a group of tiny fish, each around the place where it began. OnStart notes every home and
 * gives each fish a random beat; OnUpdate then works out a goal from home, beat and the nearness
 * of the player, and moves the fish a share of the way there.
 */
using Quib;

namespace DiviveZeri.ZoraZav;

/// <summary>Small ones that keep together, and scatter when the player's fish comes.</summary>
public sealed class Shoal : QuibMono
{
    private const float Sight = 4.6f;
    private const float Flight = 1.9f;
    private const float FlightRate = 6, ReturnRate = 1.4f;
    private const float Drift = 0.28f;
    private const float ToLeft = 180;

    private readonly List<(CEatFishGrade Fish, Vector3 Home, float Beat)> members = [];

    protected override void OnStart()
    {
        foreach (var fish in Object.GetAllBelow<CEatFishGrade>()) members.Add((fish, fish.Transform.LocalPosition, World.Dice.Range(0f, 6f)));
    }

    protected override void OnUpdate()
    {
        var hunter = Root.Any<EatFishGameMgr>()?.player;
        // 900 is 30 squared: farther off than 30 units, the whole shoal rests.
        if (hunter == null || Vector3.DistanceSquared(hunter.Transform.Position, Transform.Position) > 900) return;
        var time = (float)Clock.Time;
        foreach (var (fish, home, beat) in members)
        {
            if (fish == null || fish.isTaken) continue;
            var place = fish.Transform;
            var away = place.Position - hunter.Transform.Position;
            // 1 at the player and 0 from Sight on: at 2.3 units it is 0.5, which pushes the goal
            // 1.9 * 0.71, about 1.3 units, away.
            var fear = Math.Clamp(1 - away.Length() / Sight, 0, 1);
            var goal = home + new Vector3(MathF.Sin(time * 0.9f + beat), MathF.Sin(time * 1.3f + 2 * beat) * 0.6f, 0) * Drift;
            // Not in a row, but each its own way.
            if (fear > 0) goal += Vector3.Normalize(away + new Vector3(0.5f, MathF.Sin(beat * 7) * 1.6f, 0)) * (Flight * MathF.Sqrt(fear));
            var step = (goal - place.LocalPosition) * Clock.Share(fear > 0 ? FlightRate : ReturnRate);
            place.LocalPosition += step;
            var wag = MathF.Sin(time * (fear > 0 ? 26 : 11) + beat) * (fear > 0 ? 22 : 12);
            // In flight they look to the right, otherwise to the left; the wag swings them a few
            // degrees about that.
            place.LocalEuler = new(0, (fear > 0 ? 0 : ToLeft) + wag, 0);
        }
    }
}
