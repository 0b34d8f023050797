namespace ZizuVere;

/// <summary>What the player and the others have in common: they roll a ball, build with it, and are knocked over by whoever has more.</summary>
public abstract class Racer : Component, ITriggerHooks
{
    /// <summary>Scale of the ball for each bit of snow, and how little is none.</summary>
    private const float Growth = 0.2f, Least = 0.1f;

    private const float MeltTime = 0.3f, LavaRoll = 90, FullTurn = 90, TurnSpeed = 2000, SlideSpeed = 2;

    /// <summary>Snow that flies up behind a ball, for each unit of its way.</summary>
    private const float Spray = 120;

    /// <summary>The colours of somebody who was hit come and go in these steps.</summary>
    private const float BlinkTime = 0.3f, BlinkPause = 0.31f;

    /// <summary>Of a flight after a hit: seconds up, seconds with the head in the snow, and how high and far it goes.</summary>
    private const float FlightTime = 0.75f, HeadInSnow = 0.7f, FlightHeight = 2.4f, FlightWay = 1.2f, FeetUp = 1.5f, UpTime = 0.25f;

    private const string Falling = "hit";

    private static readonly string[] Flags = ["isRun", "BeHit", "isOnYanJiang", "isHuaXing"];

    public PlayerColor color;
    public float Speed = 3;

    /// <summary>Seconds until a ball is full.</summary>
    public float collectMaxNeedTime = 10;

    public float maxCollectNum = 10, startSnowNum;

    /// <summary>Degrees in a second; 0 for the usual.</summary>
    public float snowRotateSpeed;

    /// <summary>What turns to where it goes, and the ball before it.</summary>
    public Transform playerRotate = null!, snowball = null!;

    public Animator ani = null!;

    /// <summary>Its place before the body tells how far one must be from the edge of a field to find snow.</summary>
    public Emitter particle = null!;

    /// <summary>What its ball leaves in the snow.</summary>
    public TrailRenderer groove = null!;

    /// <summary>How one looks at it when it has won.</summary>
    public SceneObject cameraSet_gameOver = null!;

    /// <summary>All that has its colours.</summary>
    public List<Renderer> characterRenderer = [];

    private readonly List<Material> newMaterial = [];
    private float collectNum, currentYRotation, currentColor = 100, timer_renderer, grayness;
    private int n;

    /// <summary>The way that it is on, or was on last.</summary>
    [field: NotStored] public GiveItem? item { get; set; }

    /// <summary>Where it goes, over the ground.</summary>
    [field: NotStored] public Vector3 dir { get; protected set; }

    /// <summary>How far it has come on its way.</summary>
    [field: NotStored] public float moveItemLenth { get; protected set; }

    /// <summary>It sits in a slide.</summary>
    [field: NotStored] public bool isInHuaDao { get; set; }

    /// <summary>The field that it is on.</summary>
    [field: NotStored] public Transform? CurrentGround { get; private set; }

    [field: NotStored] public Vector3 sizeGround { get; private set; }

    /// <summary>Where the ball lies when its scale is 1.</summary>
    [field: NotStored] public Vector3 startSnowPos { get; private set; }

    public Vector2 Place => new(Transform.Position.X, Transform.Position.Z);

    /// <summary>The part of the course that it is on.</summary>
    public Stretch Stretch => Race.At(Place.Y);

    /// <summary>Snow that is held.</summary>
    public virtual float CollectNum
    {
        get => collectNum;
        set
        {
            collectNum = Math.Max(0, value);
            snowball.KillTweens();
            if (collectNum > Least) snowball.LocalScale = new(1 + Growth * collectNum);
            else snowball.ScaleTo(0, MeltTime).Ease(Ease.QuadIn);
            if (Doing != PlayerState.yanJiang) snowball.LocalPosition = startSnowPos * snowball.LocalScale.X;
        }
    }

    /// <summary>A ride has it.</summary>
    public abstract bool IsRiding { get; set; }

    /// <summary>The state by one name for both kinds.</summary>
    internal abstract PlayerState Doing { get; set; }

    /// <summary>What is put on top of the ball over lava, and flies when it is hit.</summary>
    protected abstract Transform Model { get; }

    protected static GameManagerZizuVere Race => GameManagerZizuVere.Instance!;

    protected PlayerState LastState { get; private set; } = PlayerState.fall;

    /// <summary>Percent of its colour that are left at the lowest while it blinks.</summary>
    protected abstract float PaleColor { get; }

    protected abstract bool IsBlinking { get; }

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        if (other.Object.Tag != AllTarget.Ground) return;
        var isNew = other.Transform != CurrentGround;
        if (isNew)
        {
            CurrentGround = other.Transform;
            sizeGround = other.Bounds.Size;
        }

        OnGround(isNew);
    }

    void ITriggerHooks.OnTriggerExit(Collider other)
    {
        if (other.Object.Tag == AllTarget.Ground) OnGroundLeft();
    }

    public void GetCurrentItem(GiveItem piece) => item = piece;

    /// <summary>After a hit it is up again.</summary>
    public abstract void Attack_End();

    /// <summary>A ride takes it along.</summary>
    public void GetOn()
    {
        Doing = PlayerState.idle;
        IsRiding = true;
        groove.Enabled = false;
    }

    /// <summary>Back on its own feet. The race may have ended meanwhile.</summary>
    public void GetOff()
    {
        IsRiding = false;
        isInHuaDao = false;
        groove.Enabled = true;
        if (Doing == PlayerState.idle) Doing = PlayerState.run;
    }

    protected virtual void OnGround(bool isNew) { }

    protected virtual void OnGroundLeft() { }

    protected override void OnEnable()
    {
        // Whoever is back after a while has the ball that he had.
        if (startSnowPos != default) return;
        startSnowPos = snowball.LocalPosition;
        CollectNum = startSnowNum;
    }

    protected override void OnStart()
    {
        if (snowRotateSpeed == 0) snowRotateSpeed = 90;
    }

    /// <summary>Leaves the last state and enters the new one, if there is one.</summary>
    protected void FollowState()
    {
        Blink();
        var last = LastState;
        var now = Doing;
        if (now != last)
        {
            Leave(last);
            // Something may hold it where it is.
            if (Doing != now) return;
            LastState = now;
            Enter(now);
        }
        else if (now == PlayerState.beHitDown && ani.StateName != Falling)
        {
            // Whoever alone was hidden meanwhile has lost the rest of the fall.
            Straighten();
            Attack_End();
        }

        ani.Set("SnowBallNum", collectNum);
    }

    protected virtual void Leave(PlayerState last)
    {
        switch (last)
        {
            case PlayerState.run:
                particle.RatePerUnit = 0;
                break;
            case PlayerState.yanJiang:
                ani.Set("isOnYanJiang", false);
                Model.LocalPosition = Vector3.Zero;
                snowball.LocalPosition = startSnowPos * snowball.LocalScale.X;
                break;
            case PlayerState.beHitDown:
                ani.Set("BeHit", false);
                break;
            case PlayerState.shangPo:
                ani.Set("isHuaXing", false);
                break;
        }
    }

    protected virtual void Enter(PlayerState now)
    {
        switch (now)
        {
            case PlayerState.idle:
                if (!isInHuaDao) ani.Set("isRun", false);
                break;
            case PlayerState.run:
                ani.Set("isRun", true);
                break;
            case PlayerState.beHitDown:
                ani.Set("BeHit", true);
                break;
        }
    }

    /// <summary>Over snow, and no farther than that goes.</summary>
    protected void Run(Vector3 way)
    {
        var there = Stretch.Keep(this, Place + new Vector2(way.X, way.Z) * (Speed * Clock.FixedStep));
        Stand(there);
    }

    /// <summary>The ball turns, and grows where there is snow to find.</summary>
    protected void Roll(bool findsSnow)
    {
        snowball.Rotate(Vector3.UnitX, snowRotateSpeed * Clock.FixedStep);
        particle.RatePerUnit = findsSnow ? Spray : 0;
        if (!findsSnow || CollectNum >= maxCollectNum) return;
        CollectNum = MathF.Min(CollectNum + (maxCollectNum - startSnowNum) * Clock.FixedStep / collectMaxNeedTime, maxCollectNum);
    }

    /// <summary>On top of the ball, which melts below one.</summary>
    protected void StandOnBall(bool rolls)
    {
        var size = snowball.LocalScale.Y;
        snowball.LocalPosition = new(snowball.LocalPosition.X, size / 2, 0);
        Model.LocalPosition = new(0, CollectNum > 0 ? size : 0, 0);
        ani.Set("isOnYanJiang", rolls && CollectNum > 0);
        ani.Set("isRun", rolls && CollectNum <= 0);
        if (rolls) snowball.Rotate(Vector3.UnitX, LavaRoll * Clock.FixedStep);
    }

    /// <summary>Builds as it goes: what is past the end of what is built costs snow.</summary>
    protected void Build()
    {
        if (item == null || dir.Z <= 0 || item.IsDone || moveItemLenth <= item.BuiltLength) return;
        var snow = dir.Z * Clock.FixedStep * Speed / item.thisItemLenth * item.needNum;
        CollectNum -= snow;
        item.CurrentRemainNum -= snow;
    }

    /// <summary>Along the way, up or down.</summary>
    protected void Climb()
    {
        var step = dir.Z * Clock.FixedStep * Speed;
        var middle = item == null ? Place.X : item.Transform.Position.X;
        Stand(new(dir.X == 0 ? Maths.Blend(Place.X, middle, 0.2f) : Place.X, Place.Y + step));
        moveItemLenth += step;
        Turn();
    }

    /// <summary>Down a slope it goes twice as fast.</summary>
    protected void SlideDown()
    {
        dir = new(0, 0, -SlideSpeed);
        ani.Set("isHuaXing", true);
    }

    /// <summary>To where it goes: quickly when that is far round, and never past it.</summary>
    protected void Turn()
    {
        if (dir == Vector3.Zero) return;
        var wanted = MathF.Atan2(dir.X, dir.Z) * 180 / MathF.PI;
        var left = Maths.AngleBetween(currentYRotation, wanted);
        var step = Math.Min(1, MathF.Abs(left) / FullTurn) * TurnSpeed * Clock.FixedStep;
        currentYRotation = (currentYRotation + Math.Clamp(left, -step, step)) % 360;
        playerRotate.LocalEuler = new(0, currentYRotation, 0);
    }

    /// <summary>Somebody else was first.</summary>
    protected void Mourn()
    {
        foreach (var flag in Flags) ani.Set(flag, false);
        ani.Play("sad");
        playerRotate.Object.Feel(Mood.Sad);
    }

    protected void Face(float degrees) => playerRotate.LocalEuler = new(0, currentYRotation = degrees, 0);

    protected void Stand(Vector2 place) => Transform.Position = new(place.X, Race.At(place.Y).HeightAt(place.Y), place.Y);

    /// <summary>At the flag nobody needs it any more: it rolls on, where the snowman stands.</summary>
    protected void DropBall()
    {
        snowball.SetParent(Transform.Parent);
        var goal = World.Find<SnowMan>()!.Transform.Position;
        var way = (goal - snowball.Position) with { Y = 0 };
        var seconds = way.Length() / Speed;
        snowball.MoveTo(snowball.Position + way * 1.3f, seconds).Ease(Ease.QuadOut);
        snowball.SpinBy(new(Speed * 90 * seconds, 0, 0), seconds).Ease(Ease.QuadOut);
    }

    /// <summary>Its ball bursts, it flies up and lands with the head in the snow.</summary>
    protected void Fly()
    {
        World.Effects.Play("hit", snowball.Position, 1.2f);
        for (var i = 0; i < 8; i++) Lump(i * MathF.Tau / 8);
        // Somebody may hit him in the very moment in which he is up again.
        ani.Play(Falling);
        Straighten();
        var landing = Model.Position - playerRotate.Forward * FlightWay + new Vector3(0, FeetUp, 0);
        Model.Sequence().Append(Model.JumpTo(landing, FlightHeight, FlightTime))
            .Join(Model.SpinBy(new(-180, 0, 0), FlightTime)).Wait(HeadInSnow)
            .Append(Model.LocalMoveTo(Vector3.Zero, UpTime)).Join(Model.SpinBy(new(-180, 0, 0), UpTime))
            .OnDone(() => Model.LocalEuler = Vector3.Zero);
    }

    private void Straighten()
    {
        Model.KillTweens();
        (Model.LocalPosition, Model.LocalEuler) = (Vector3.Zero, Vector3.Zero);
    }

    /// <summary>One of the lumps of a ball.</summary>
    private void Lump(float turn)
    {
        var toy = World.Assets.Get<SceneObject>("crowd/rolled snowball");
        var lump = World.Instantiate(toy, snowball.Position, snowball.Rotation, GameManager.Instance!.DebrisArea);
        lump.Transform.LocalScale = new(0.32f);
        var (sin, cos) = MathF.SinCos(turn);
        var x = snowball.Position.X + cos * 1.7f;
        var z = snowball.Position.Z + sin * 1.7f;
        lump.Transform.JumpTo(new(x, Race.At(z).HeightAt(z) + 0.1f, z), 1.3f, 0.5f + 0.1f * MathF.Sin(turn * 3)).Ease(Ease.Linear);
        lump.Transform.ScaleTo(0, 0.4f).Delay(1.4f).OnDone(() => lump.Destroy());
    }

    /// <summary>After a hit its colours fade and come back, again and again.</summary>
    private void Blink()
    {
        if (IsBlinking && PaleColor < 100)
        {
            timer_renderer += Clock.Delta;
            if (timer_renderer > BlinkPause)
            {
                timer_renderer = 0;
                this.Animate(() => currentColor, value => currentColor = value, n++ % 2 == 0 ? PaleColor : 100, BlinkTime);
            }
        }

        var gray = IsBlinking ? 1 - currentColor / 100 : 0;
        if (gray == grayness) return;
        grayness = gray;
        // Others wear the same.
        if (newMaterial.Count == 0)
            foreach (var part in characterRenderer)
                for (var i = 0; i < part.Materials.Count; i++)
                    if (part.OwnMaterial(i) is { } own) newMaterial.Add(own);
        foreach (var material in newMaterial)
        {
            material.SetKeyword("GRAY_ON", gray > 0);
            material.Values.Set("_Grayness", gray);
        }
    }
}
