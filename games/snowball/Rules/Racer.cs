namespace ZizuVere;

/// <summary>What the player and the others have in common: they roll a ball, build with it, and are knocked over by whoever has more.</summary>
public abstract class Racer : Component
{
    protected const float maxCollectNum = 10, startSnowNum = 2;

    /// <summary>Seconds of peace after a knock, and seconds until one is up again.</summary>
    private const float Peace = 4, Down = 1.3f;

    /// <summary>A quarter turn takes so long.</summary>
    private const float TurnSpeed = 900;

    /// <summary>Half of a way, and how far beside it one may come to it.</summary>
    private const float WayReach = 1.15f;

    private const float SlideBack = 2, BallAhead = 0.75f, BlinkTime = 0.3f;

    public PlayerColor color;
    public float Speed = 3.8f;
    public float collectMaxNeedTime = 10;
    public float snowRotateSpeed = 90;

    /// <summary>The figure, and the ball before it.</summary>
    public Transform playerRotate = null!, snowball = null!;

    private float collectNum = startSnowNum, down, peace, blink;
    private string motion = "";

    public Vector2 Place => new(Transform.Position.X, Transform.Position.Z);

    /// <summary>Snow that is held.</summary>
    public float CollectNum
    {
        get => collectNum;
        set => collectNum = Math.Clamp(value, 0, maxCollectNum);
    }

    [field: NotStored] public bool IsInJiGuan { get; set; }

    public bool IsDown => down > 0;

    /// <summary>Where it wants to go, at most 1 long.</summary>
    protected abstract Vector2 Wanted { get; }

    protected static GameManagerZizuVere Race => GameManagerZizuVere.Instance!;

    protected float BallSize => 1 + 0.17f * collectNum;

    /// <summary>The piece of the course that it is on.</summary>
    public Stretch Stretch => Race.At(Place.Y);

    /// <summary>Its own way, as long as it is on one.</summary>
    public GiveItem? item => Stretch.WayOf(this);

    /// <summary>It is up again.</summary>
    public void Attack_End()
    {
        down = 0;
        playerRotate.Object.Feel(Mood.Smile);
    }

    /// <summary>Somebody with a bigger ball has met it.</summary>
    public void BeHit(Racer by)
    {
        if (peace > 0 || IsInJiGuan) return;
        (down, peace) = (Down, Peace);
        CollectNum = 0;
        World.Effects.Play("hit", snowball.Position, 1.2f);
        World.Effects.Play("snow", snowball.Position, 1.4f);
        World.Sounds.Play("snow hit");
        playerRotate.Object.Feel(Mood.Surprised);
        Play("flee");
        var way = Transform.Position - by.Transform.Position;
        var landing = playerRotate.LocalPosition;
        playerRotate.JumpTo(playerRotate.Position + Vector3.Normalize(way with { Y = 0 }) * 0.5f, 2.4f, Down * 0.6f)
            .OnDone(() => playerRotate.LocalMoveTo(landing, 0.2f));
        playerRotate.SpinBy(new(360, 0, 0), Down * 0.6f);
        OnHit(by);
    }

    protected virtual void OnHit(Racer by) { }

    protected override void OnUpdate()
    {
        peace -= Clock.Delta;
        blink += Clock.Delta;
        playerRotate.Object.SetActive(peace <= 0 || IsDown || blink % BlinkTime < BlinkTime * 0.7f);
        if (down > 0 && (down -= Clock.Delta) <= 0) Attack_End();
        ShowBall();
        if (!Race.HasBegun || IsDown || IsInJiGuan) return;
        var isAtEnd = Race.isOver;
        Play(isAtEnd ? Race.Winner == this ? "cheer" : "sad" : Wanted == Vector2.Zero ? "idle" : "push");
    }

    protected override void OnFixedUpdate()
    {
        if (!Race.HasBegun || Race.isOver || IsDown || IsInJiGuan) return;
        var stretch = Stretch;
        if (stretch.IsField) Roll(stretch, Wanted);
        else Build(stretch, Wanted);
        Transform.Position = Transform.Position with { Y = Stretch.HeightAt(Place.Y) };
    }

    protected void Play(string next)
    {
        if (motion == next) return;
        motion = next;
        playerRotate.Object.GetBelow<ClipPlayer>(inactive: true)!.Play(next, 0.15f);
    }

    /// <summary>Over a field, where snow sticks to the ball.</summary>
    private void Roll(Stretch field, Vector2 way)
    {
        if (way == Vector2.Zero) return;
        Turn(way);
        var step = way * Speed * Clock.FixedStep;
        var next = Place + step;
        next.X = Math.Clamp(next.X, -field.HalfWidth, field.HalfWidth);
        next.Y = Math.Max(next.Y, Race.course[0].From + 0.6f);
        var over = next.Y >= field.To ? Race.Next(field, 1) : next.Y < field.From ? Race.Next(field, -1) : field;
        if (over != field && !CanEnter(over, next)) next.Y = Math.Clamp(next.Y, field.From + 0.01f, field.To - 0.01f);
        else if (over != field && over.WayOf(this) is { } own) next.X = Maths.Blend(next.X, own.Transform.Position.X, 0.4f);
        Transform.Position = new(next.X, Transform.Position.Y, next.Y);
        CollectNum += (maxCollectNum - startSnowNum) * Clock.FixedStep / collectMaxNeedTime;
        foreach (var ride in Race.Next(field, 1).Rides)
            if (ride.IsNear(this) && Takes(ride))
            {
                ride.DoPathMove(this);
                return;
            }
    }

    protected virtual bool Takes(JiGuan ride) => true;

    /// <summary>Only over the way of one's own.</summary>
    private bool CanEnter(Stretch over, Vector2 place) => over.IsField || over.WayOf(this) is { } way
        && MathF.Abs(place.X - way.Transform.Position.X) < WayReach;

    /// <summary>Along the way, and no farther than there is snow for it.</summary>
    private void Build(Stretch gap, Vector2 wanted)
    {
        if (gap.WayOf(this) is not { } way) return;
        var ahead = wanted.Y > 0.2f ? 1 : wanted.Y < -0.2f ? -1 : 0;
        var gone = Place.Y - gap.From;
        // Who has nothing left on a slope slides down again.
        var slides = way.IsSteep && !way.IsDone && CollectNum <= 0 && gone >= way.BuiltLength - 0.1f;
        if (slides || isSliding) ahead = -1;
        isSliding = (slides || isSliding) && !way.IsDone;
        if (ahead == 0) return;
        Turn(new(0, ahead));
        var step = ahead * Speed * Clock.FixedStep * (isSliding ? SlideBack : 1);
        if (ahead > 0 && !way.IsDone && gone + step > way.BuiltLength)
        {
            if (CollectNum <= 0) return;
            var snow = step / way.thisItemLenth * way.needNum;
            CollectNum -= snow;
            way.CurrentRemainNum -= snow;
        }

        var z = Place.Y + step;
        if (z < gap.From) isSliding = false;
        Transform.Position = new(Maths.Blend(Place.X, way.Transform.Position.X, 0.2f), Transform.Position.Y, z);
    }

    private bool isSliding;

    private void Turn(Vector2 way) =>
        playerRotate.LocalRotation = Rotation.Step(playerRotate.LocalRotation, Rotation.FromEuler(0, MathF.Atan2(way.X, way.Y) * 180 / MathF.PI, 0),
            TurnSpeed * Clock.FixedStep);

    private void ShowBall()
    {
        var size = CollectNum < 0.1f ? 0 : BallSize;
        var shown = Maths.Blend(snowball.LocalScale.X, size, 1 - MathF.Exp(-Clock.Delta * 12));
        snowball.LocalScale = new(shown);
        var isHot = item is { IsHot: true } && CollectNum > 0;
        var ahead = playerRotate.Forward;
        var place = isHot ? new Vector3(0, shown * 0.45f, 0) : new Vector3(ahead.X, 0, ahead.Z) * (BallAhead + shown * 0.35f)
            + new Vector3(0, shown * 0.45f, 0);
        snowball.LocalPosition = place;
        if (!IsDown) playerRotate.LocalPosition = Maths.Blend(playerRotate.LocalPosition, new(0, isHot ? shown * 0.88f : 0, 0),
            1 - MathF.Exp(-Clock.Delta * 10));
        if (Wanted != Vector2.Zero && !IsInJiGuan && !IsDown && Race.HasBegun && !Race.isOver)
            snowball.Rotate(playerRotate.Right, snowRotateSpeed * 2 * Clock.Delta, inWorld: true);
    }

    /// <summary>The ball meets somebody, or another ball: the bigger one wins.</summary>
    protected override void OnLateUpdate()
    {
        if (!Race.HasBegun || Race.isOver || IsInJiGuan || IsDown || CollectNum <= 0) return;
        foreach (var other in Race.Racers)
        {
            if (other == this || other.IsInJiGuan || other.IsDown) continue;
            var reach = BallSize * 0.45f + 0.45f;
            var ball = snowball.Position;
            if (Vector2.Distance(new(ball.X, ball.Z), other.Place) > reach) continue;
            if (CollectNum > other.CollectNum) other.BeHit(this);
            else BeHit(other);
        }
    }
}
