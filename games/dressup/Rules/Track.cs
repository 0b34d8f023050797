namespace ZaziZideZad;

/// <summary>The lower or upper end of a ladder.</summary>
public sealed class TiziTrigger : PlayerTrigger
{
    public bool isEnd;

    public void Reset() { }

    protected override void OnMeet(Player player) => player.OnTizi(!isEnd);
}

/// <summary>A bend begins.</summary>
public sealed class TurnAroundTrigger : PlayerTrigger, ITriggerHooks
{
    public TurnAroundType turnTYpe;

    /// <summary>The middle of the circle on which one runs.</summary>
    public Transform root = null!;

    void ITriggerHooks.OnTriggerExit(Collider other)
    {
        if (other.Object.Layer == LayerDefine.LAYER_PLAYER && other.GetAbove<Player>() is { IsDestroyed: false } player) player.OnTurnAroundOver();
    }

    protected override void OnMeet(Player player) => player.OnTurnAround(turnTYpe, root);
}

/// <summary>A platform with a ladder before it.</summary>
public sealed class GaoTai : BaseProp
{
    public TiziTrigger tizi1 = null!;
    public TiziTrigger tizi2 = null!;
    public GaoTaiTrigger gaotai = null!;

    public override void ReSet()
    {
        base.ReSet();
        tizi1.Reset();
        tizi2.Reset();
    }
}

/// <summary>Its far edge, from which one leaps.</summary>
public sealed class GaoTaiTrigger : PlayerTrigger
{
    protected override void OnMeet(Player player) => player.OnTiziFly();
}

public sealed class SpringTrigger : PlayerTrigger
{
    /// <summary>Is thrown up with her.</summary>
    public Transform? Top;

    protected override void OnMeet(Player player)
    {
        player.OnSpring();
        if (Top == null) return;
        Top.KillTweens();
        Top.Punch(new(0, 0.6f, 0), 0.5f, 3, 0.5f);
    }
}

/// <summary>Two mats side by side: one has to be chosen.</summary>
public sealed class JiaoBu : BaseProp
{
    public JiaoBuPart jiaoBuPart1 = null!;
    public JiaoBuPart jiaoBuPart2 = null!;

    public override void ReSet()
    {
        base.ReSet();
        jiaoBuPart1.ReSet();
        jiaoBuPart2.ReSet();
    }
}

public enum JiaoBuPartMode
{
    /// <summary>What she loses stays on the mat.</summary>
    Add,

    /// <summary>What lies on the mat sticks to her.</summary>
    Minus,
}

/// <summary>A mat over which she rolls.</summary>
public sealed class JiaoBuPart : PlayerTrigger
{
    public int changeHp = 10;
    public JiaoBuPartMode mMode;

    /// <summary>Has the things that lie on it, the nearest first.</summary>
    public Transform maoRoot = null!;

    /// <summary>The first one that she has not passed.</summary>
    private int index;

    public override void ReSet()
    {
        Get<BoxCollider>()!.Enabled = true;
        for (var i = 0; i < maoRoot.ChildCount; i++) maoRoot[i].Object.SetActive(mMode == JiaoBuPartMode.Minus);
    }

    public Vector3 getStartPos() => Transform.Find("StartPos")!.Position;

    public Vector3 getEndPos() => Transform.Find("EndPos")!.Position;

    public Vector3 getLeavePos() => Transform.Find("LeavePos")!.Position;

    public void onFreshMao(Vector3 playerPos)
    {
        var way = maoRoot.ToLocal(playerPos).Z;
        for (; index < maoRoot.ChildCount && way >= maoRoot[index].LocalPosition.Z; index++) maoRoot[index].Object.SetActive(mMode == JiaoBuPartMode.Add);
    }

    public void JiaoBuComplete() { }

    /// <summary>On a mat that is being written: in the order in which she passes them.</summary>
    public void onFormat()
    {
        foreach (var thing in Enumerable.Range(0, maoRoot.ChildCount).Select(i => maoRoot[i]).OrderBy(thing => thing.Position.Z).ToArray()) thing.SetAsLast();
    }

    protected override void OnMeet(Player player)
    {
        // Between the two she takes the first.
        if (player.IsJiaoBu) return;
        index = 0;
        Get<BoxCollider>()!.Enabled = false;
        player.OnJiaoBu(changeHp, this);
    }
}

/// <summary>The end of the carpet, with all who wait there.</summary>
public sealed class Finish : PlayerTrigger
{
    public Emitter[] fxComp1 = [];
    public Emitter[] fxComp2 = [];
    public Transform endObj = null!;

    /// <summary>They know "idle", "cheer" and "cower".</summary>
    public ClipPlayer[] Guests = [];

    public override void ReSet()
    {
        base.ReSet();
        foreach (var part in fxComp1.Concat(fxComp2)) part.Stop();
        foreach (var guest in Guests) guest.Play("idle");
    }

    public void playFx()
    {
        foreach (var part in fxComp1.Concat(fxComp2)) part.Play();
    }

    /// <summary>All turn to her as she comes.</summary>
    public void Look()
    {
        World.Sounds.Play("crowd gasp", 0.5f);
        foreach (var guest in Guests)
        {
            var way = endObj.Position - guest.Transform.Position;
            guest.Transform.TurnTo(new Vector3(0, MathF.Atan2(way.X, way.Z) * 180 / MathF.PI, 0), 0.6f);
        }
    }

    public void Judge(bool isLovely)
    {
        World.Sounds.Play(isLovely ? "applause" : "crowd groan", 0.8f);
        foreach (var guest in Guests)
        {
            guest.Play(isLovely ? "cheer" : "cower", 0.2f);
            guest.Object.Feel(isLovely ? Mood.Grin : Mood.Surprised);
        }

        if (isLovely) return;
        // Somebody has a bucket.
        CallLater(() =>
        {
            World.Effects.Play("splash", endObj.Position + new Vector3(0, 2.1f, 0));
            World.Sounds.Play("splash");
        }, 0.7f);
    }

    protected override void OnMeet(Player player) => player.OnFinish(endObj.Position, this);
}

/// <summary>On a track that is being written: puts its pieces end to end.</summary>
public sealed class TerrainFormat : Component
{
    public void onFormat()
    {
        Transform? before = null;
        for (var i = 0; i < Transform.ChildCount; i++)
        {
            var piece = Transform[i];
            if (!piece.Name.Contains("terrain_")) continue;
            if (before != null) piece.Position += before.Find("EP")!.Position - piece.Find("SP")!.Position;
            before = piece;
        }
    }
}
