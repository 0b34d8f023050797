/*
 * Stacks a tower from floor prefabs, lets it shrink by one floor a hit and tips it over at the
 * end. Build must run once before anything else; Lose then takes out the lowest floor and only
 * changes the lists, while OnUpdate sees that the parts above are too high and lets them fall.
 * Topple hangs the top on a pivot, which stops that falling, and Crash follows when the tipping is
 * done. What flies away is handed to Tossed.
 */
using zezoraridadadude.Script.GameCore.Level;

namespace zezoraridadadude.look;

/// <summary>A tower of loose floors. Each hit knocks the lowest one out, and all above drop onto what is left.</summary>
public sealed class TowerLook : Component
{
    private const float Foot = 0.5f, Highest = 6.6f, ThickestFloor = 1.3f, Fall = 40;
    private const int Afraid = 3, Rubble = 7;

    /// <summary>They take turns; each is one high.</summary>
    public List<SceneObject> Floors = [];

    /// <summary>With the chief on it.</summary>
    public Transform Top = null!;

    /// <summary>
    /// From the bottom up, without Top. The index decides the height at which a floor rests.
    /// </summary>
    private readonly List<Transform> standing = [];
    /// <summary>
    /// Runs parallel to standing, with one more entry at the end for Top.
    /// </summary>
    private readonly List<float> speeds = [];
    private float floorHeight = 1;

    /// <summary>Where the number belongs.</summary>
    public Vector3 Shield => Top.Position + new Vector3(0, 1.7f, -2.95f);

    public void Build(int count)
    {
        // Keeps tall towers below a limit: 3 floors are 1.3 high each, but 10 floors get 6.6 / 10
        // = 0.66. Math.Max guards the division when count is zero.
        floorHeight = MathF.Min(ThickestFloor, Highest / Math.Max(1, count));
        for (var i = 0; i < count; i++)
        {
            var floor = World.Instantiate(Floors[i % Floors.Count], Transform).Transform;
            floor.Object.SetActive(true);
            floor.LocalScale = new(1, floorHeight, 1);
            floor.LocalPosition = new(0, Foot + i * floorHeight, 0);
            standing.Add(floor);
            speeds.Add(0);
        }

        Top.LocalPosition = new(0, Foot + count * floorHeight, 0);
        // The extra entry belongs to Top, which falls like a floor.
        speeds.Add(0);
    }

    public void Lose()
    {
        if (standing.Count == 0) return;
        var lowest = standing[0];
        // Both lists lose index 0 together, so each part keeps its own speed while its resting
        // place moves down by one floor.
        standing.RemoveAt(0);
        speeds.RemoveAt(0);
        // A roll of 0 gives -1 and a roll of 1 gives 1, so the floor flies out to one side and
        // spins to match.
        var aside = World.Dice.Range(0, 2) * 2 - 1;
        Tossed.Throw(lowest, new(aside * World.Dice.Range(9f, 14), World.Dice.Range(5f, 9), World.Dice.Range(-7f, -2)), new(80, 0, aside * -260));
        World.Effects.Play("pieces", Transform.Position + new Vector3(0, 1, -2.4f), 1.7f);
        Top.ShakeTurn(new(3, 0, 5), 0.4f);
        var chief = Top.Find("Chief");
        if (chief != null) chief.Object.Feel(standing.Count <= Afraid ? Mood.Scared : Mood.Surprised);
    }

    /// <summary>What is left tips over, towards whoever did it.</summary>
    public void Topple()
    {
        var level = RunLevel.Instance!;
        // The owning EnemyHome destroys its object right after this call, so the tower has to
        // leave it first.
        Transform.SetParent(level.LevelRoot);
        level.Ruin = Transform;
        // Only the last one stays in the way.
        CallLater(() => { if (level.Ruin != Transform || level.EnemyHome.Count > 0) Transform.MoveYTo(-7, 0.8f).Ease(Ease.QuadIn)
            .OnDone(() => Object.Destroy()); }, 2.2f);
        // A pivot at the front edge of the top: turning it tips Top over that edge instead of
        // around its own middle.
        var edge = World.Create("Edge", Transform).Transform;
        edge.LocalPosition = Top.LocalPosition + new Vector3(0, 0, -2.3f);
        // The shake started by the last Lose may still be running and would fight the tipping.
        Top.KillTweens();
        Top.SetParent(edge);
        // Leans back for 0.18 s, then falls for 0.75 s. The drop below takes 0.9 s, so the top is
        // down just before Crash.
        this.Sequence().Append(edge.SpinTo(new(7, 0, 0), 0.18f).Ease(Ease.SineInOut)).Append(edge.SpinTo(new(-96, 0, 0), 0.75f).Ease(Ease.QuadIn))
            .OnDone(Crash);
        edge.MoveYTo(Transform.Position.Y + 0.9f, 0.9f).Ease(Ease.QuadIn);
        var chief = Top.Find("Chief");
        if (chief == null) return;
        // Upright: one should see what he thinks of it.
        chief.Object.Feel(Mood.Scared);
        // Throw moves him to the level root, so he outlives Top, which Crash destroys.
        Tossed.Throw(chief, new(Transform.Position.X > 1 ? -1.5f : 1.5f, 16, -4), default, isHeavy: true);
    }

    protected override void OnUpdate()
    {
        // Once Topple has hung Top on the edge, the tweens own its place.
        if (Top.Parent != Transform) return;
        for (var i = 0; i <= standing.Count; i++)
        {
            var part = i < standing.Count ? standing[i] : Top;
            var place = part.LocalPosition;
            // With floors 0.66 high the second part rests at 1.16; after a Lose it is the first,
            // its rest is 0.5, and it falls the difference.
            var rest = Foot + i * floorHeight;
            if (place.Y <= rest) continue;
            speeds[i] -= Fall * Clock.Delta;
            place.Y += speeds[i] * Clock.Delta;
            if (place.Y <= rest)
            {
                place.Y = rest;
                speeds[i] = 0;
            }

            part.LocalPosition = place;
        }
    }

    private void Crash()
    {
        World.Sounds.Play("collapse");
        var place = Transform.Position;
        for (var i = -1; i <= 1; i += 2) World.Effects.Play("pieces", place + new Vector3(i * 1.6f, 0.6f, -3.6f), 3);
        World.Effects.Play("smoke", place + new Vector3(0, 1, -3), 2.6f);
        for (var i = 0; i < Rubble; i++)
        {
            var stone = World.Instantiate(Floors[i % Floors.Count], Top.Position, Quaternion.Identity, RunLevel.Instance!.LevelRoot).Transform;
            stone.Object.SetActive(true);
            stone.LocalScale = new Vector3(0.3f, 0.9f, 0.3f) * World.Dice.Range(0.7f, 1.3f);
            var (sin, cos) = MathF.SinCos(i * 2 * MathF.PI / Rubble);
            Tossed.Throw(stone, new(sin * 9, World.Dice.Range(7f, 14), cos * 7), new(i * 60, 0, 200), isHeavy: true);
        }

        // Only now, since the stones above start from Top's position.
        Top.Object.Destroy();
        if (Eye.Of(World) is { } eye) eye.Shake(0.7f);
        // By now the fallen tower has left the level's list, so an empty list means it was the
        // last one.
        if (RunLevel.Instance!.EnemyHome.Count == 0 && World.Find<Giant>() is { } giant) giant.Rejoice();
    }
}
