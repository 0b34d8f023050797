using System.Collections;
using DiviveZeri.JaroPinPuzzle.Level;
using Quib;

namespace DiviveZeri.JaroPinPuzzle.Build;

/// <summary>An outline full of coins. The same seed gives the same coins.</summary>
public sealed class SplineSetTemplates : SplineComputeObject
{
    private const int Attempts = 100;

    private readonly List<Vector2> outline = [];

    /// <summary>Without one, each coin is of a kind drawn from those of the game.</summary>
    public YuanbaoLevel_Coin? coinTemplate;

    public int rndSeed;
    public int genCount;
    public float minDistance = 0.4f;

    /// <summary>How far the coins keep from the outline.</summary>
    public float offset;

    /// <summary>They sleep.</summary>
    public bool isInActiveCoin;

    /// <summary>Makes the coins anew.</summary>
    public override void FromData()
    {
        ClearGen();
        Sample();
        var random = new Random(rndSeed);
        var pools = Root.Manager<QuibPoolMgr>()!;
        var low = outline.Aggregate(Vector2.Min);
        var high = outline.Aggregate(Vector2.Max);
        var places = new List<Vector2>();
        for (var i = 0; i < genCount; i++)
        {
            places.Add(NextRandomPosition(random, low, high, places));
            var turn = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, random.NextSingle() * MathF.Tau);
            var kind = coinTemplate != null ? coinTemplate : Root.Manager<SplineSetTemplateMgr>()!.GetRandomCoinType(random);
            pools.warmPool(kind.Object.Name, kind.Object, genCount);
            StartRoutine(Appear(kind, pools, places[^1], turn, 0.9f + 0.1f * random.Next(3), 0.15f + 0.35f * random.NextSingle()));
        }

        this.CallLater(() => Root.Manager<VibrationMgr>()!.PlayPreset(HapticType.Warning), 0.3f);
    }

    public override void ToData() => ClearGen();

    /// <summary>Gives back what is still here; the rest was given back when it was lost.</summary>
    public void ClearGen()
    {
        foreach (var coin in Object.GetAllBelow<YuanbaoLevel_Coin>(true)) Root.Manager<QuibPoolMgr>()!.releaseObject(coin.Object);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        StopRoutines();
    }

    private IEnumerator Appear(YuanbaoLevel_Coin kind, QuibPoolMgr pools, Vector2 place, Quaternion turn, float scale, float delay)
    {
        if (pools.spawnObject(kind.Object.Name, Transform.ToWorld(new(place, 0)), turn, Transform) is not { } made) yield break;
        made.Transform.LocalScale = new(scale);
        var coin = made.Get<YuanbaoLevel_Coin>()!;
        coin.OnGen();
        made.SetActive(false);
        if (isInActiveCoin) coin.SetAsInActive(true, true);
        yield return delay;
        if (made != null && !coin.isOut) made.SetActive(true);
    }

    private void Sample()
    {
        outline.Clear();
        var count = (int)(spline.Length * 2);
        for (var i = 0; i <= count; i++) outline.Add(new(spline.At(i / (float)count).X, spline.At(i / (float)count).Y));
        if (offset <= 0) return;
        var center = outline.Aggregate(Vector2.Zero, (sum, point) => sum + point) / count;
        for (var i = 0; i < outline.Count; i++) outline[i] = center - Vector2.Normalize(center - outline[i]) * (Vector2.Distance(center, outline[i]) - offset);
    }

    /// <summary>Somewhere in the outline and not too near to another, if that is soon found.</summary>
    private Vector2 NextRandomPosition(Random random, Vector2 low, Vector2 high, List<Vector2> others)
    {
        var place = default(Vector2);
        for (var i = 0; i < Attempts; i++)
        {
            place = low + (high - low) * new Vector2(random.NextSingle(), random.NextSingle());
            if (Maths.IsInside(place, outline) && !others.Exists(other => Vector2.DistanceSquared(other, place) < minDistance * minDistance)) break;
        }

        return place;
    }
}
