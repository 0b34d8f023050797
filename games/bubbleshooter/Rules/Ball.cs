namespace ZiredozEdarazEnter;

/// <summary>A bubble: in the cannon, on its way, or hanging from the others.</summary>
public sealed class Ball : Component
{
    /// <summary>Units a second.</summary>
    private const float Speed = 18;

    /// <summary>The dearer half of a ring of points: the first bubble of a group is worth twice this, each further one this much more.</summary>
    public const int score = 10;

    private const float LeanTime = 0.12f;

    /// <summary>Of so many that a burning one still touches, the last one stops it.</summary>
    public int fireBallLimit = 10;

    private ItemKind? kind;
    private Shot? shot;
    private int corner;

    /// <summary>Whom it has touched on its way, if it burns.</summary>
    private readonly List<Ball> burnt = [];

    /// <summary>Somebody hears of each bubble that bursts.</summary>
    public static new event Action<ItemColor>? OnDestroy
    {
        add => mainscript.Instance!.Burst += value;
        remove
        {
            if (mainscript.Instance is var game && game != null) game.Burst -= value;
        }
    }

    /// <summary>Somebody hears of each shot.</summary>
    public static event Action? OnThrew
    {
        add => mainscript.Instance!.Thrown += value;
        remove
        {
            if (mainscript.Instance is var game && game != null) game.Thrown -= value;
        }
    }

    /// <summary>Its cell; none in the cannon.</summary>
    [field: NotStored] public Square? square { get; set; }

    /// <summary>It is one of those that the level is about.</summary>
    [field: NotStored] public bool isTarget { get; set; }

    /// <summary>Matches every colour, and two are enough.</summary>
    [field: NotStored] public bool colorBoost { get; set; }

    /// <summary>Flies through others and bursts them.</summary>
    [field: Stored] public bool fireBall { get; set; }

    [field: NotStored] public bool Destroyed { get; private set; }

    /// <summary>What one sees of it.</summary>
    [field: NotStored] public Transform Picture { get; private set; } = null!;

    public ItemKind itemKind
    {
        get => kind!;
        set
        {
            kind = value;
            if (Picture != null) Picture.Object.DestroyNow();
            Picture = World.Instantiate(value.prefab!, Transform).Transform;
        }
    }

    public Powerups PowerUp => itemKind.powerUp;

    /// <summary>A colour that can be matched.</summary>
    public bool IsColored => itemKind.itemType is ItemTypes.Simple or ItemTypes.Cub && itemKind.color != ItemColor.Unbreakable;

    private static mainscript Game => mainscript.Instance!;

    public void SetPower(Powerups power) => itemKind = LevelEditorBase.THIS!.Find(power);

    /// <summary>Sends it on its way.</summary>
    public void StartBall(Shot way)
    {
        shot = way;
        corner = 1;
        Enabled = true;
        Transform.KillTweens();
        Transform.SetParent(null);
        Transform.TurnTo(Quaternion.Identity, 0.2f);
        Transform.ScaleTo(creatorBall.Wide, 0.12f);
        SoundBase.Instance!.PlaySound(SoundBase.Instance.swish[0]);
    }

    /// <summary>It looks embarrassed, curious, scared: whatever the others do to it.</summary>
    public void Lean(Vector3 way, float seconds = LeanTime)
    {
        Picture.KillTweens();
        Picture.LocalMoveTo(way, seconds);
    }

    /// <summary>Somebody has bumped into it.</summary>
    public void Push(Vector3 way)
    {
        Picture.KillTweens();
        Picture.LocalPosition = Vector3.Zero;
        Picture.Punch(way, 0.3f, 6, 0.6f);
    }

    /// <summary>Bursts it, frees who is inside, or lets its power act. Stones stay, unless a power does it; ice coats open.</summary>
    /// <param name="scoreCombo">How many times the points of one bubble it is worth.</param>
    /// <param name="skip">A power that doesn't act again.</param>
    public void destroy(bool byPower, int scoreCombo = 1, Powerups skip = Powerups.NONE)
    {
        if (Destroyed) return;
        if (!byPower)
        {
            if (itemKind.color == ItemColor.Unbreakable) return;
            if (itemKind is { itemType: ItemTypes.Breakable, appearBallAfterDestroyNum: > 0 })
            {
                World.Effects.Play("freeze", Transform.Position, 0.5f);
                itemKind = itemKind.GetNextBallAfterDestroy();
                return;
            }
        }

        Leave();
        var points = score * scoreCombo;
        Game.Score += points;
        if (LevelEditorBase.THIS!.showPopupScores)
            FlyingText.Show(World, $"{points}", Transform.Position with { Z = -4 }, 0.26f + 0.02f * Math.Min(scoreCombo, 12));
        SoundBase.Instance!.PlaySound(World.Dice.Pick(SoundBase.Instance.pop));
        if (itemKind.itemType == ItemTypes.Cub) CubFlight.Free(this);
        else
        {
            World.Effects.Play(itemKind.onDestroyEffect == "" ? "burst" : itemKind.onDestroyEffect, Transform.Position with { Z = -2 }, 0.45f);
            Object.Destroy();
        }

        Game.Tell(itemKind.color);
        if (PowerUp != Powerups.NONE && PowerUp != skip) Game.Execute(PowerUp, square!);
    }

    /// <summary>Lets its power act, if it has one, and is gone with it.</summary>
    public void ExecutePowerup()
    {
        if (PowerUp != Powerups.NONE) destroy(true);
    }

    /// <summary>Nothing holds it any more.</summary>
    public void StartFall()
    {
        if (Destroyed) return;
        Leave();
        if (itemKind.itemType == ItemTypes.Cub) CubFlight.Free(this);
        else Object.Add<FallingBall>();
    }

    /// <summary>Its flight is over.</summary>
    public void StopBall()
    {
        if (shot is not { } way) return;
        shot = null;
        Enabled = false;
        if (fireBall || way.Cell == null)
        {
            World.Effects.Play("burst", Transform.Position, 0.6f);
            Object.Destroy();
            Game.EndShot();
        }
        else Game.Settle(this, way.Cell);
    }

    protected override void OnUpdate()
    {
        if (shot is null) return;
        for (var left = Speed * Clock.Delta; corner < shot.Way.Count; corner++)
        {
            var here = Transform.Position;
            var next = new Vector3(shot.Way[corner], Transform.Position.Z);
            var far = Vector3.Distance(here, next);
            Transform.Position = far <= left ? next : Maths.Blend(here, next, left / far);
            if (far > left) break;
            left -= far;
            if (corner < shot.Way.Count - 1) SoundBase.Instance!.PlaySound(SoundBase.Instance.hit);
        }

        if (fireBall && Burn() || corner >= shot.Way.Count) StopBall();
    }

    /// <summary>Whether it has burnt as many as it can.</summary>
    private bool Burn()
    {
        foreach (var ball in Game.Grid.Balls.ToArray())
        {
            if (Vector3.Distance(ball.Transform.Position with { Z = 0 }, Transform.Position with { Z = 0 }) > creatorBall.Wide) continue;
            // Stones stay, and ice only opens: it still touches them in the next frame.
            if (burnt.Contains(ball)) continue;
            if (--fireBallLimit < 1) return true;
            burnt.Add(ball);
            ball.destroy(false);
        }

        return false;
    }

    private void Leave()
    {
        Destroyed = true;
        if (square != null && square.Busy == this) square.Busy = null;
        if (!isTarget) return;
        LevelData.AddTargetCount(1);
        if (!LevelData.IsTargetCubs() && square != null) Game.Grid.ShowStar(square);
    }
}
