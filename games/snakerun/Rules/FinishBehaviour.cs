/*
 * Ends a level by spending the snake's points on a row of pillars and winding the snake round
 * those it can pay for. Init must give the total price before OnFinishBySnake, which finds the
 * farthest pillar within reach and starts Move2NextPillar. That routine crawls to a pillar, lights
 * it, circles it, and either starts itself for the next one or ends in OnCompleteEvent.
 * mCurTwineIndex holds the pillar reached and decides there between success and failure.
 */
using System.Collections;

namespace SnakeRunner;

/// <summary>One of the pillars at the end of a level.</summary>
[Stored]
public sealed class PillarItem
{
    public Transform trans = null!;
    public SceneObject starGo = null!;
    public MeshRenderer pillarRenderer = null!;
    public SceneObject completeFx = null!;
    public Color completeColor = Color.White;
    public float radius = 0.5f;

    /// <summary>How high a snake goes round it on its way, and where it begins to climb; then where it ends at last.</summary>
    public float passY, bottomY, topY = 2.6f;

    /// <summary>Its share of the price.</summary>
    public int weight = 1;
}

/// <summary>Winds the snake round as many pillars as its points pay for.</summary>
public sealed class FinishBehaviour : Component, IBattleListener
{
    /// <summary>Looks back along the road.</summary>
    private const float Back = -0.7f;

    /// <summary>Degrees from note to note while it winds.</summary>
    private const float NoteWay = 90;

    private const int Notes = 8;

    /// <summary>
    /// Both are indexes into mPillarArr, with -1 for none: the last pillar paid for, and the one
    /// being wound.
    /// </summary>
    private int mTargetTwineIndex, mCurTwineIndex;
    private float wound;
    private SnakeBehaviour mSnake = null!;

    public PillarItem[] mPillarArr = [];

    /// <summary>Units, and degrees, a second.</summary>
    public float mTwineYSpeed = 0.3f, mTwineRotSpeed = 150;

    public float mPassSpeed = 1;
    public SceneObject mWinFx = null!;

    /// <summary>The price of all of them.</summary>
    [NotStored] public int mTotalScore;

    private static WorldManager Game => WorldManager.Instance!;

    public void Init(int score) => mTotalScore = score;

    public void OnBattleInit()
    {
        mCurTwineIndex = -1;
        mWinFx.SetActive(false);
        foreach (var pillar in mPillarArr)
        {
            pillar.starGo.SetActive(false);
            pillar.completeFx.SetActive(false);
            pillar.pillarRenderer.Values.Set("_Color", Color.White);
        }
    }

    public void OnBattleReset()
    {
        // A routine left running would go on moving the snake after the reset.
        StopRoutines();
        OnBattleInit();
    }

    public void OnBattleStart() { }

    /// <summary>What each pillar costs, cut to a whole number.</summary>
    public int PriceOf(int pillar) => (int)((float)mPillarArr[pillar].weight / mPillarArr.Sum(item => item.weight) * mTotalScore);

    /// <summary>
    /// Pillars are paid in order, and the first that is too dear ends it. With a total of 10 and
    /// three equal weights, each costs 3 (3.33 cut), so 7 points reach index 1 and leave 1.
    /// </summary>
    public void OnFinishBySnake(SnakeBehaviour snake)
    {
        mSnake = snake;
        mTargetTwineIndex = -1;
        wound = 0;
        var left = snake.ScoreNum;
        for (var i = 0; i < mPillarArr.Length && left >= PriceOf(i); i++)
        {
            left -= PriceOf(i);
            mTargetTwineIndex = i;
        }

        if (mTargetTwineIndex < 0)
        {
            // Not even the first is paid: mCurTwineIndex is still -1 from OnBattleInit, so this
            // counts as a failure.
            OnCompleteEvent();
            return;
        }

        SnakeRunnerEnter.Instance.IsWon = mTargetTwineIndex == mPillarArr.Length - 1;
        StartRoutine(Move2NextPillar(0));
    }

    /// <summary>Only the last pillar of the row counts.</summary>
    public void OnCompleteEvent()
    {
        if (mCurTwineIndex < mPillarArr.Length - 1 || mPillarArr.Length == 0) Game.OnFail();
        else Game.OnSuccess();
    }

    /// <summary>The two places where a way from a point touches a circle; returns the one on its right.</summary>
    public static Vector3 CalcuTangentPoint(Vector3 p, Vector3 c, float radius, out Vector3 pos1, out Vector3 pos2)
    {
        // The angle at the centre between the way to p and the touching point has the cosine
        // radius / distance: radius 1 at distance 2 gives 60 degrees. Within the circle, Min holds
        // it at 0 and both points coincide.
        var angle = MathF.Acos(Math.Min(1, radius / MathF.Max(Vector3.Distance(p, c), 1e-4f))) * 180 / MathF.PI;
        var way = Vector3.Normalize(p - c) * radius;
        pos1 = c + Turn(way, angle);
        pos2 = c + Turn(way, -angle);
        return SideOf(pos1 - p, c - p) < 0 ? pos1 : pos2;
    }

    public IEnumerator Move2NextPillar(int index)
    {
        mCurTwineIndex = index;
        var item = mPillarArr[index];
        var isLast = index >= mTargetTwineIndex;
        // The sign sets both the side of approach and the turning direction, so the straight way
        // runs into the circle without a kink.
        var sign = index % 2 == 0 ? -1 : 1;
        var target = FindStart(item, item.trans.Position.Y + (isLast ? item.bottomY : item.passY), sign);
        while (true)
        {
            var way = target - mSnake.Transform.Position;
            var step = mSnake.MoveSpeed * Clock.Delta * mPassSpeed;
            // Stopping within one step avoids overshooting the target and normalizing a zero way.
            if (way.Length() <= step) break;
            Go(mSnake.Transform.Position + Vector3.Normalize(way) * step);
            yield return null;
        }

        mSnake.SetPosition(target);
        Light(item, index);
        while (true)
        {
            var middle = item.trans.Position;
            var before = mSnake.Transform.Position;
            // Read before Go, which turns the snake; hasTurned needs the old heading.
            var heading = mSnake.Transform.Forward;
            // At the default speeds a full turn takes 2.4 seconds and climbs 0.72 units.
            var next = middle + Turn(before - middle, Clock.Delta * mTwineRotSpeed * sign) + new Vector3(0, mTwineYSpeed * Clock.Delta, 0);
            Go(next);
            Sing();
            var from = Flat(before - middle);
            var to = Flat(next - middle);
            if (isLast)
            {
                // True in the frame where the heading swings past Back, about once a turn. If the
                // tail is not at the pillar by then and topY is not passed, the snake winds on for
                // another turn.
                var hasTurned = Vector3.Dot(Flat(heading), Vector3.UnitZ) > Back && Vector3.Dot(Flat(next - before), Vector3.UnitZ) <= Back;
                var tail = (mSnake.LastNode.pos - middle) with { Y = 0 };
                if (hasTurned && (tail.Length() < item.radius + mSnake.BodyRadius + 0.1f || next.Y > item.topY))
                {
                    mSnake.mHeadTrans.Object.Feel(index == mPillarArr.Length - 1 ? Mood.Grin : Mood.Sad);
                    // The star is in its way.
                    mSnake.mUICanvas.SetActive(false);
                    OnCompleteEvent();
                    yield break;
                }
            }
            else
            {
                var onwards = Flat(mPillarArr[index + 1].trans.Position - middle);
                // Leaves where the line from pillar to snake stands square to the way onwards:
                // there the circle runs straight towards the next pillar.
                if (SideOf(to, onwards) * sign > 0 && Vector3.Dot(from, onwards) <= 0 && Vector3.Dot(to, onwards) > 0)
                {
                    StartRoutine(Move2NextPillar(index + 1));
                    yield break;
                }
            }

            yield return null;
        }
    }

    /// <summary>Each quarter of a turn is a note higher than the one before.</summary>
    private void Sing()
    {
        // wound carries over from pillar to pillar. At 90 degrees this plays combo 1, and from 720
        // on it stays at combo 8.
        var note = (int)(wound / NoteWay);
        wound += Clock.Delta * mTwineRotSpeed;
        if ((int)(wound / NoteWay) > note) World.Sounds.Play($"combo {Math.Min(note + 1, Notes)}", 0.4f);
    }

    /// <summary>Successive pillars are passed on alternating sides.</summary>
    private Vector3 FindStart(PillarItem item, float height, int sign)
    {
        var place = mSnake.Transform.Position with { Y = height };
        var middle = item.trans.Position with { Y = height };
        CalcuTangentPoint(place, middle, item.radius + mSnake.BodyRadius, out var first, out var second);
        return SideOf(first - place, middle - place) < 0 == sign < 0 ? first : second;
    }

    private void Go(Vector3 place)
    {
        // Rotation comes first, since it is worked out from the place the snake is about to leave.
        mSnake.SetRotation(Rotation.Towards(place - mSnake.Transform.Position));
        mSnake.SetPosition(place);
    }

    private void Light(PillarItem item, int index)
    {
        if (index < mPillarArr.Length - 1) SoundManager.Instance!.PlayStar();
        else
        {
            mWinFx.SetActive(true);
            SoundManager.Instance!.PlayFire();
        }

        item.starGo.SetActive(true);
        item.starGo.Transform.PunchScale(new(0.5f), 0.4f, 3);
        item.completeFx.SetActive(true);
        item.pillarRenderer.ColorTo(item.completeColor, 0.3f);
    }

    private static Vector3 Turn(Vector3 way, float degrees) => Vector3.Transform(way, Rotation.About(Vector3.UnitY, degrees));

    /// <summary>
    /// A way straight up or down becomes zero, because normalizing it would give NaN.
    /// </summary>
    private static Vector3 Flat(Vector3 way) => (way with { Y = 0 }).LengthSquared() > 1e-8f ? Vector3.Normalize(way with { Y = 0 }) : Vector3.Zero;

    /// <summary>
    /// Positive when middle lies towards +X of a way along +Z.
    /// </summary>
    private static float SideOf(Vector3 way, Vector3 middle) => Vector3.Cross(way, middle).Y;
}
