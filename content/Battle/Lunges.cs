using Zuz.Battle;

namespace Content.Battle;

/// <summary>How a card flies at another one: back, there, a hold while it hits, and home with a little too much.</summary>
internal static class Lunges
{
    /// <summary>The share of a blow after which it lands.</summary>
    public const float Contact = 0.32f;

    /// <summary>The cards meet edge to edge, and the bars of the target stay readable.</summary>
    private const float Apart = 2.2f;

    private const float LeastReach = 0.3f;

    private const int Row = 3;

    /// <summary>The most that a card leans, as the sine of the angle.</summary>
    private const float Lean = 0.22f;

    private static readonly (float Time, float Share)[] Way =
        [(0, 0), (0.16f, -0.09f), (0.2f, -0.09f), (Contact, 1), (0.46f, 0.97f), (0.72f, 0.1f), (0.84f, -0.03f), (1, 0)];

    private static readonly Curve
        Size = Curve.Smooth((0, 1), (0.18f, 1.2f), (Contact, 1.26f), (0.46f, 1.22f), (0.74f, 1.04f), (1, 1)),
        Front = Curve.Smooth((0, 1), (0.18f, 1.12f), (0.26f, 0.72f), (0.33f, 1.2f), (0.46f, 1.04f), (0.7f, 1.06f), (1, 1)),
        Back = Curve.Smooth((0, 1), (0.18f, 0.94f), (0.26f, 1.08f), (0.33f, 0.96f), (0.46f, 1), (0.7f, 0.88f), (1, 1)),
        Tall = Curve.Smooth((0, 1), (0.18f, 0.84f), (0.26f, 1.3f), (0.33f, 0.78f), (0.42f, 1.04f), (0.7f, 1.1f), (0.86f, 0.95f), (1, 1)),
        Turn = Curve.Smooth((0, 0), (0.18f, 0), (0.28f, 1), (0.46f, 0.9f), (0.76f, 0), (1, 0)),
        Glow = Curve.Linear((0, 0), (0.18f, 0.05f), (0.3f, 0.22f), (0.4f, 0), (1, 0)),
        Blur = Curve.Linear((0, 0), (0.2f, 0), (0.26f, 1), (Contact, 0), (1, 0));

    /// <param name="share">Of the way to the other one.</param>
    /// <param name="lean">How far it turns towards it.</param>
    public static MoveAttackConfig Make(float share, float lean = 0.5f) => new()
    {
        moveCurve = Curve.Smooth([.. Way.Select(key => (key.Time, key.Share * share))]), rotateTargetCurve = Turn.Times(lean),
        scaleCurve = Size, topWidthCurve = Front, bottomWidthCurve = Back, heightCurve = Tall, lightFrameIntensityCurve = Glow, blurCurve = Blur,
        innerAlphaCurve = Curve.Constant(0),
    };

    /// <summary>Gives a place a blow for each other one, because each is at another distance.</summary>
    /// <param name="map">For each place the number of its node.</param>
    public static void Aim(BattleActorNode node, IReadOnlyList<BattleActorNode?> all, int[] map)
    {
        for (var place = 0; place < map.Length; place++)
        {
            // Who stands where there is no node gets one of his row.
            var there = map[place] < 0 ? map.Skip(place / Row * Row).Take(Row).Max() : map[place];
            var other = there < 0 ? null : all[there];
            if (other == null || other == node) continue;
            var room = Apart * (node.bounds.Size.X + other.bounds.Size.X) / (2 * Field.Width);
            var share = 1 - room / Vector3.Distance(node.Transform.LocalPosition, other.Transform.LocalPosition);
            var aside = Vector3.Cross(node.torward, Vector3.Normalize(other.Transform.LocalPosition - node.Transform.LocalPosition)).Length();
            var blow = Make(MathF.Max(share, LeastReach), aside < Lean ? 1 : Lean / aside);
            node.actorMoveAttackCfg.Add(new() { targetLayoutPos = place, moveAttackConfig = blow });
        }
    }
}
