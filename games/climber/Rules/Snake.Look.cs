/*
 * Draws the snake and gives it expression. On each fixed step Snake calls Sway after the chain has
 * stepped and before the bodies are moved, so the sideways shift reaches them. Late in each frame
 * Feed rebuilds anchors, radii and glow for the tube, then ShowFeelings turns the head and picks
 * its mood. Spread, Fold and ShowEnd run once, when a flight starts, when it ends and at death.
 * Lists kept per part follow the order of chain.Nodes: head first, then spineList.
 */
using System.Runtime.InteropServices;

namespace VoduduvIdevar;

// How it looks and feels.
public sealed partial class Snake
{
    private const float Glow = 0.07f, GlowRate = 8, Yawning = 4, NearFood = 2.6f;

    private readonly List<float> glow = [];
    /// <summary>
    /// Share of each part's Place.X that is lift. It is already contained in Place.X, so it must be
    /// taken off to get the plain sway.
    /// </summary>
    private readonly List<float> lifted = [];
    private Vector2 heading = new(1, 0);
    private float hasEaten, idle, tiredness;
    private Transform figure = null!;
    private Mood mood;

    /// <summary>How far a meal widens the body, from its edge to its middle.</summary>
    public float GetParabolaValue(float x) => growRadiusScaleCurve.At(x);

    public void UpdateFlySlider(float value) => Level.uiGame.flightBar.Show(value);

    /// <summary>Where a part is seen between two steps.</summary>
    private Vector3 Shown(ChainNode node) => Vector3.Lerp(node.Last, node.Place, Clock.StepShare);

    /// <summary>The body is drawn through all parts, thicker where a meal is on its way.</summary>
    private void Feed()
    {
        var anchors = bodyRenderer.Anchors;
        anchors.Clear();
        foreach (var node in chain.Nodes) anchors.Add(Shown(node));
        var count = bodyRenderer.RingCount;
        // The span must be taken after the resize and the list left alone while it is in use. The
        // loop writes each slot, so old contents don't matter.
        CollectionsMarshal.SetCount(bodyRenderer.Radii, count);
        var radii = CollectionsMarshal.AsSpan(bodyRenderer.Radii);
        for (var i = 0; i < count; i++)
        {
            var radius = bodyRadiusCurve.At(i / (float)count) * bodyRadius;
            var thicker = 1f;
            // Meals that overlap don't add up: the widest wins. Negative entries are skipped.
            foreach (var meal in growBodyIndexList)
                if (meal >= 0) thicker = MathF.Max(thicker, Bulge(i - meal, growAroundBodyCount, bodyRadiusEnlargeScale));
            // Around a new part the swelling replaces that of the meals, twice as wide and 1.4
            // times the scale: with the defaults 12 rings to each side and a factor of 2.1.
            if (newBodyIndex >= 0 && Math.Abs(i - newBodyIndex) <= 2 * growAroundBodyCount)
                thicker = Bulge(i - newBodyIndex, 2 * growAroundBodyCount, bodyRadiusEnlargeScale * 1.4f);
            radii[i] = radius * thicker;
        }

        ShowSupport();
    }

    /// <summary>
    /// Factor for a ring at a distance from the middle: 1 beyond reach, size where the curve gives
    /// 1. With reach 6, a ring 3 away reads the curve at 0.5.
    /// </summary>
    private float Bulge(int far, int reach, float size) =>
        Math.Abs(far) > reach ? 1 : (size - 1) * GetParabolaValue((reach - Math.Abs(far)) / (float)reach) + 1;

    /// <summary>What lies on something shines a little.</summary>
    private void ShowSupport()
    {
        var share = Clock.Share(GlowRate);
        CollectionsMarshal.SetCount(glow, chain.Nodes.Count);
        for (var i = 0; i < glow.Count; i++)
        {
            var part = i == 0 ? (SnakePart)snakeHead : spineList[i - 1];
            // Without enough of it all of them blink.
            var wanted = part.isConnectGround ? Glow * (tiredness > 0 ? 1 + MathF.Sin(tiredness * 25) : 1) : 0;
            glow[i] += (wanted - glow[i]) * share;
        }

        bodyRenderer.Glow = glow;
    }

    /// <summary>It sways while it crawls, and what crosses its own body comes to the front.</summary>
    private void Sway()
    {
        var nodes = chain.Nodes;
        var step = Clock.FixedStep;
        var first = nodes[0];
        // The chain step leaves X alone, so it is set here. Undriven, the head drifts back to the
        // middle; driven with hold, it swings between nextPosX and its opposite; driven without
        // hold, it keeps its X.
        if (first.Drive is null) first.Place.X = float.Lerp(first.Place.X, 0, MathF.Min(1, step * swingSpeed));
        else if (contactGroundBodyCount >= 1)
        {
            first.Place.X = Maths.Approach(first.Place.X, nextPosX, swingSpeed * step);
            if (MathF.Abs(first.Place.X - nextPosX) < 0.05f) nextPosX = -nextPosX;
        }

        CollectionsMarshal.SetCount(lifted, nodes.Count);
        for (var i = 0; i < nodes.Count; i++)
        {
            var node = nodes[i];
            var isOver = false;
            // Nearer neighbours would nearly touch anyway, so the search starts four parts on.
            // Only later parts are compared, so where two cross, the one nearer the head is
            // lifted. Two radii of 0.9 count as crossing below about 1.61.
            for (var j = i + 4; j < nodes.Count && !isOver; j++)
                isOver = (nodes[j].Place - node.Place) is var way
                    && way.Y * way.Y + way.Z * way.Z < (node.Radius + nodes[j].Radius) * (node.Radius + nodes[j].Radius) * 0.8f;
            var before = lifted[i];
            lifted[i] = Maths.Approach(before, isOver ? node.Radius * 1.5f : 0, 3 * step);
            if (i > 0)
            {
                // Each part follows the one before as far as it has moved.
                var gone = ((node.Place - node.Last) with { X = 0 }).Length() / chain.Distance;
                // Lift is taken off both parts first, so it doesn't spread down the body. With
                // links of 0.4, a part that moved 0.1 closes a quarter of the gap.
                node.Place.X = before + float.Lerp(node.Place.X - before, nodes[i - 1].Place.X - lifted[i - 1], MathF.Min(1, gone));
            }

            // Only the change is added, since Place.X still holds the earlier lift.
            node.Place.X += lifted[i] - before;
        }
    }

    private void ShowFeelings()
    {
        if (figure == null) figure = head.Transform.Find("Figure")!;
        var push = Level.isGameOver || isDead ? default : joystick.Value;
        hasEaten -= Clock.Delta;
        idle = push == default ? idle + Clock.Delta : 0;
        // Without a push the last heading stays, so the head doesn't snap back.
        if (push != default) heading = Vector2.Normalize(push);

        // It looks where it goes, and half at us.
        var side = heading.X >= -0.15f ? 1 : -1;
        var wanted = Rotation.FromEuler(-heading.Y * 34, -90 + 180 - side * 38, side * heading.Y * 16);
        figure.Rotation = Rotation.Blend(figure.Rotation, wanted, Clock.Share(TurnRate));

        var isTired = push.Y > 0.3f && deduceSpeedMul < 0.05f && !isFly && !isInWind;
        // Starts half a second of blinking in ShowSupport, nearly two full waves. Once the mood is
        // Scared no new burst begins.
        if (isTired && tiredness <= 0 && mood != Mood.Scared) tiredness = 0.5f;
        tiredness -= Clock.Delta;
        // Leaves the face from ShowEnd, or the one after a meal, in place.
        if (isDead || Level.isGameOver || hasEaten > 0) return;
        // The order decides: tired beats flying, wind or food, and these beat sleepy.
        var next = isTired ? Mood.Scared : isFly || isInWind || IsFoodNear() ? Mood.Grin : idle > Yawning && Level.isStartGame ? Mood.Sleepy : Mood.Usual;
        if (next == mood) return;
        mood = next;
        head.Object.Feel(next);
    }

    private bool IsFoodNear()
    {
        // X is dropped on both sides, as sway and lift say nothing about nearness in the plane of
        // play.
        foreach (var food in Level.Foods)
            if (food.Object.IsActive && Vector3.DistanceSquared(food.Transform.Position with { X = 0 }, HeadNode.Place with { X = 0 }) < NearFood * NearFood)
                return true;
        return false;
    }

    private void Spread()
    {
        World.Sounds.Play("power up");
        World.Effects.Play("stars", HeadNode.Place + new Vector3(2, 0, 0), 2);
        wingGO.SetActive(true);
        // A fold still under way would otherwise switch the wings off during the new flight.
        wingGO.Transform.KillTweens();
        wingGO.Transform.LocalScale = new(0.1f);
        wingGO.Transform.ScaleTo(2.6f, 0.35f).Ease(Ease.BackOut);
        World.Clock.Scale = 0.4f;
        // Counted in real time, so the slowdown it ends doesn't stretch the wait.
        CallLater(() => World.Clock.Scale = 1, 0.25f, realTime: true);
    }

    private void Fold() => wingGO.Transform.ScaleTo(0.05f, 0.25f).OnDone(() => wingGO.SetActive(false));

    private void ShowEnd(Loss why)
    {
        // This mood is a local that hides the field, which keeps its value.
        var (mood, sound, effect) = why switch
        {
            Loss.Cut => (Mood.Surprised, "hurt", "stars"),
            Loss.Burnt => (Mood.Scared, "sizzle", "steam"),
            _ => (Mood.Scared, "whistle", "dust"),
        };
        head.Object.Feel(mood);
        World.Sounds.Play(sound);
        World.Effects.Play(effect, HeadNode.Place + new Vector3(2, 1, 0), 2);
        if (figure == null || figure.FindDeep("hat") is not { } hat) return;
        // The hat goes its own way.
        hat.SetParent(Level.Transform);
        // Thrown back against the heading, whose X runs along the world's z.
        hat.JumpTo(hat.Position + new Vector3(1, -1, -4 * MathF.Sign(heading.X)), 5, 0.9f);
        hat.SpinBy(new(0, 0, 400), 0.9f);
    }
}
