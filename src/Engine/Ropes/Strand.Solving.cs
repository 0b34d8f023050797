using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// One implicit step of a whole rope: its lengths, what it lies on, friction and the bodies that it holds, all at once. A particle depends
/// on its two neighbours only, so the equations are a band of small blocks, eliminated once down the rope and once up.
/// </summary>
internal sealed partial class Strand
{
    private const int MostTurns = 4;

    /// <summary>Another turn follows while a link is this share too long.</summary>
    private const float GoodEnough = 0.02f;

    /// <summary>How hard bodies are, in particle masses over the square of the moment.</summary>
    private const float Hardness = 300;

    /// <summary>The most that friction holds, as a share of that.</summary>
    private const float Grip = 1000;

    private readonly Block[] own = new Block[count];
    private readonly Block[] next = new Block[count];
    private readonly Block[] solved = new Block[count];
    private readonly Block[] masses = new Block[count];

    /// <summary>First what acts on each particle, then the way that it goes.</summary>
    private readonly Triple[] ways = new Triple[count];

    private readonly Vector3[] moves = new Vector3[count];
    private readonly Vector3[] predicted = new Vector3[count];
    private readonly Vector3[] along = new Vector3[count];

    /// <summary>The pull of each link, times the square of the moment.</summary>
    private readonly double[] pulls = new double[count];

    private readonly double[] excess = new double[count];
    private readonly double[] slack = new double[count];
    private readonly (double Force, double Stiffness)[] springs = new (double, double)[count];
    private readonly double[] diagonal = new double[count];
    private readonly double[] beside = new double[count];

    public void Solve(float seconds)
    {
        // Other ropes may just have moved what this one holds.
        for (var i = 0; i < Count; i++) predicted[i] = Places[i] = Ties[i] is { } tie ? tie.Place : Places[i];
        var presses = CollectionsMarshal.AsSpan(Presses);
        foreach (ref var press in presses) press.Given = default;
        for (var turn = 0; turn < MostTurns; turn++)
            if (SolveOnce(seconds, presses, turn) < GoodEnough) break;
        foreach (ref var press in presses)
            if (press.IsOn) press.Impulse += press.Force * seconds;
        for (var i = 0; i < Count - 1; i++)
        {
            var pull = (float)(pulls[i] / (seconds * seconds));
            Pull = MathF.Max(Pull, pull);
            // Bodies that can be moved have had their share.
            if (Ties[i] is { Pulls: true } first && masses[i].XX == 0) first.Body!.Impulse += along[i] * (pull * seconds);
            if (Ties[i + 1] is { Pulls: true } second && masses[i + 1].XX == 0) second.Body!.Impulse -= along[i] * (pull * seconds);
        }
    }

    private float SolveOnce(float seconds, Span<Press> presses, int turn)
    {
        if (turn == 0) EstimatePulls(seconds);
        else Measure();

        var square = 1.0 / (seconds * seconds);
        WeighParticles(square);
        foreach (ref var press in presses)
        {
            // Whatever is nearly touching and pressed upon counts from the start.
            var gap = GapOf(press);
            press.IsOn = gap < 0 || (gap < 0.1f * Radius && IsPressed(press));
        }

        for (var i = 0; i < Count - 1; i++) slack[i] = pulls[i] < 0 && excess[i] < 0 ? 1 : 0;
        for (var round = 0; round < 2; round++)
        {
            for (var i = 0; i < Count; i++)
            {
                own[i] = masses[i];
                var back = predicted[i] - Places[i];
                ways[i] = turn == 0 ? default : masses[i].Times(new(back.X, back.Y, back.Z));
            }

            for (var i = 0; i < Count - 1; i++) AddLink(i, seconds, square);
            foreach (ref var press in presses)
                if (press.IsOn) AddPress(ref press, square, seconds);
            Eliminate();
            if (!SwitchPresses(presses)) break;
        }

        return Take(seconds, presses);
    }

    private void Measure()
    {
        for (var i = 0; i < Count - 1; i++)
        {
            var line = Places[i + 1] - Places[i];
            var length = MathF.Max(line.Length(), 1e-9f);
            along[i] = line / length;
            excess[i] = length - Rests[i];
        }
    }

    private void WeighParticles(double square)
    {
        for (var i = 0; i < Count; i++)
        {
            if (Ties[i] is not { } tie)
            {
                masses[i] = Block.Even(square / Lightness);
                continue;
            }

            masses[i] = default;
            if (tie.HoldsFast) continue;
            var body = tie.Body!;
            var arm = Places[i] - tie.Body!.Position;
            var x = body.Yield(arm, Vector3.UnitX);
            var y = body.Yield(arm, Vector3.UnitY);
            var z = body.Yield(arm, Vector3.UnitZ);
            masses[i].Add(new Block(x.X + 1e-9, x.Y, x.Z, y.Y + 1e-9, y.Z, z.Z + 1e-9).Inverse(), square);
        }
    }

    private bool IsPressed(in Press press)
    {
        var i = press.Link;
        var sum = 0.0;
        if (i > 0) sum += (1 - press.Share) * Vector3.Dot(along[i] * (float)pulls[i] - along[i - 1] * (float)pulls[i - 1], press.Normal);
        if (i + 1 < Count - 1)
            sum += press.Share * Vector3.Dot(along[i + 1] * (float)pulls[i + 1] - along[i] * (float)pulls[i], press.Normal);
        return sum < 0;
    }

    private void AddLink(int i, float seconds, double square)
    {
        next[i] = default;
        if (IsCut(i)) return;
        // The pull that is expected also holds the link against being plucked: that keeps light particles quiet under a heavy load.
        var (isSlack, stiffness) = (slack[i] > 0, 1.0 / Give);
        var brake = isSlack ? 0 : stiffness * Calming / seconds;
        var lengthwise = isSlack ? 0.3 * square / Lightness : stiffness + brake;
        var across = Math.Max(0, pulls[i] * square) / Rests[i];
        var block = Block.Of(across, lengthwise - across, along[i]);
        // What is slack keeps its own particles apart, and pushes nobody who holds it.
        var pushesFirst = !isSlack || Ties[i] is null;
        var pushesSecond = !isSlack || Ties[i + 1] is null;
        if (pushesFirst) own[i].Add(block, 1);
        if (pushesSecond) own[i + 1].Add(block, 1);
        if (pushesFirst && pushesSecond) next[i].Add(block, -1);
        var force = isSlack ? lengthwise * excess[i]
            : stiffness * excess[i] + brake * (excess[i] + Rests[i] - Vector3.Distance(Before[i], Before[i + 1]));
        springs[i] = (force, lengthwise);
        if (pushesFirst) ways[i].Add(along[i], force);
        if (pushesSecond) ways[i + 1].Add(along[i], -force);
    }

    private void AddPress(ref Press press, double square, float seconds)
    {
        var i = press.Link;
        var share = (double)press.Share;
        var n = press.Normal;
        var spot = press.Place;
        var body = press.Body;
        var arm = spot - press.Body.Position;
        var hard = Hardness * square / Lightness;
        if (body.InverseMass > 0) hard = 1 / (1 / hard + Vector3.Dot(body.Yield(arm, n), n) * 4 / square);
        press.Hardness = (float)hard;

        // Friction is a brake, as strong as the last round's pressure allows.
        var slide = Vector3.Lerp(Places[i] - Before[i], Places[i + 1] - Before[i + 1], press.Share) - body.VelocityAt(arm) * seconds;
        slide -= n * Vector3.Dot(slide, n);
        var gone = slide + Vector3.Lerp(moves[i], moves[i + 1], press.Share);
        gone -= n * Vector3.Dot(gone, n);
        var brake = press.Force > 0 ? Math.Min(Friction * press.Force / Math.Max(gone.Length(), 1e-7), hard * Grip) : 0;
        press.Brake = (float)brake;
        press.Slid = slide;

        var block = Block.Of(brake, hard - brake, n);
        own[i].Add(block, (1 - share) * (1 - share));
        own[i + 1].Add(block, share * share);
        next[i].Add(block, share * (1 - share));
        var force = n * (float)(-hard * GapOf(press)) - slide * (float)brake;
        ways[i].Add(force, 1 - share);
        ways[i + 1].Add(force, share);
    }

    /// <summary>Bodies only push. True when the next round would go another way.</summary>
    private bool SwitchPresses(Span<Press> presses)
    {
        var hasChanged = false;
        foreach (ref var press in presses)
        {
            var gone = Vector3.Lerp(moves[press.Link], moves[press.Link + 1], press.Share);
            var left = GapOf(press) + Vector3.Dot(gone, press.Normal);
            press.Slide = press.Slid + gone - press.Normal * Vector3.Dot(gone, press.Normal);
            if (!press.IsOn)
            {
                if (left < -0.02f * Radius)
                {
                    press.IsOn = true;
                    hasChanged = true;
                }

                continue;
            }

            var force = -press.Hardness * left;
            if (force <= 0)
            {
                press.IsOn = false;
                press.Force = 0;
                hasChanged = true;
                continue;
            }

            hasChanged |= MathF.Abs(force - press.Force) > 0.3f * force;
            press.Force = force;
        }

        return hasChanged;
    }

    private void Eliminate()
    {
        for (var i = 0; i < Count; i++)
        {
            if (masses[i].XX == 0)
            {
                solved[i] = default;
                ways[i] = default;
                continue;
            }

            if (i > 0)
            {
                own[i].Add(next[i - 1].Around(solved[i - 1]), -1);
                ways[i].Take(next[i - 1].Times(solved[i - 1].Times(ways[i - 1])));
            }

            solved[i] = own[i].Inverse();
        }

        for (var i = Count - 1; i >= 0; i--)
        {
            if (i < Count - 1) ways[i].Take(next[i].Times(ways[i + 1]));
            ways[i] = solved[i].Times(ways[i]);
            moves[i] = (Vector3)ways[i];
        }
    }

    /// <summary>Moves particles and bodies, and tells how much the worst link is off.</summary>
    private float Take(float seconds, Span<Press> presses)
    {
        for (var i = 0; i < Count - 1; i++)
        {
            var pull = springs[i].Force + springs[i].Stiffness * Vector3.Dot(along[i], moves[i + 1] - moves[i]);
            pulls[i] = slack[i] > 0 || IsCut(i) ? 0 : pull * seconds * seconds;
        }

        foreach (ref var press in presses)
        {
            var push = press.IsOn ? (press.Slide * press.Brake - press.Normal * press.Force) * seconds : default;
            (push, press.Given) = (push - press.Given, push);
            if (push != default) press.Body.Push(press.Place - press.Body.Position, push, seconds);
        }

        for (var i = 0; i < Count; i++)
        {
            if (Ties[i] is not { } tie) Places[i] += moves[i];
            else if (masses[i].XX != 0)
            {
                tie.Body!.Push(Places[i] - tie.Body.Position, (Vector3)masses[i].Times(ways[i]) * seconds, seconds);
                Places[i] = tie.Place;
            }
        }

        var worst = 0f;
        for (var i = 0; i < Count - 1; i++)
        {
            if (slack[i] > 0 || IsCut(i)) continue;
            var wanted = Rests[i] + (float)(pulls[i] / (seconds * seconds)) * Give;
            worst = MathF.Max(worst, (Vector3.Distance(Places[i], Places[i + 1]) - wanted) / Rests[i]);
        }

        return worst;
    }

    /// <summary>The pull that the lengths alone want. It too depends on two neighbours only.</summary>
    private void EstimatePulls(float seconds)
    {
        Measure();
        var soft = Give / (seconds * seconds);
        var last = Count - 1;
        for (var i = 0; i < last; i++)
            if (IsCut(i)) excess[i] = 0;
        // Where the pull goes away from the ground, nothing holds the particle.
        for (var i = 1; i < last; i++)
            if (grounds[i].Share > 0 && Vector3.Dot(along[i] - along[i - 1], grounds[i].Normal) > 0) grounds[i] = default;
        for (var i = 0; i < last; i++)
        {
            slack[i] = 0;
            beside[i] = i == last - 1 || IsCut(i) || IsCut(i + 1) ? 0 : -Vector3.Dot(YieldTo(i + 1, along[i]), along[i + 1]);
        }

        for (var round = 0; round < 3; round++)
        {
            for (var i = 0; i < last; i++)
            {
                var give = Vector3.Dot(along[i], YieldTo(i, along[i])) + Vector3.Dot(along[i], YieldTo(i + 1, along[i]));
                pulls[i] = excess[i];
                diagonal[i] = give + soft + slack[i] + 1e-9 * Lightness;
                if (i == 0) continue;
                var share = beside[i - 1] / diagonal[i - 1];
                diagonal[i] -= share * beside[i - 1];
                pulls[i] -= share * pulls[i - 1];
            }

            pulls[last - 1] /= diagonal[last - 1];
            for (var i = last - 2; i >= 0; i--) pulls[i] = (pulls[i] - beside[i] * pulls[i + 1]) / diagonal[i];

            // A rope pulls and does not push: where it would, it gives way.
            var pushes = false;
            for (var i = 0; i < last; i++)
                if (pulls[i] < 0 && slack[i] == 0)
                {
                    slack[i] = 2 * Lightness;
                    pushes = true;
                }

            if (!pushes) break;
        }
    }

    private Vector3 YieldTo(int i, Vector3 push)
    {
        if (Ties[i] is { } tie) return tie.HoldsFast ? default : tie.Body!.Yield(Places[i] - tie.Body.Position, push);
        var (normal, share) = grounds[i];
        return Lightness * (push - normal * (Vector3.Dot(push, normal) * share));
    }
}
