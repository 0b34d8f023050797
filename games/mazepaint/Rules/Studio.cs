namespace DiviveZeri.Doderezorar;

/// <summary>What belongs to one maze: its frame, and what comes out when all is painted.</summary>
[Stored]
public sealed class Painting
{
    public SceneObject Frame = null!;
    public SceneObject GoldFrame = null!;

    /// <summary>Its children pop out one after another.</summary>
    public Transform Things = null!;

    /// <summary>What it is: "An owl!"</summary>
    public string Name = "";

    public string Hint = "";

    /// <summary>Of the world; the maze begins where the ball does.</summary>
    public Vector3 Middle;

    public int Rows;
    public float HeroSize;
}

/// <summary>The room of a painter who looks on. In the end he shows what the maze has become.</summary>
public sealed class Studio : Component
{
    private const float WaveSpeed = 20, GoldTime = 0.8f, NameTime = 1;
    private const float Edge = 0.45f;

    /// <summary>Half of the height that is seen of a room in its own size.</summary>
    public const float UsualView = 5.75f;

    public List<Painting> Paintings = [];

    /// <summary>All that stands round the frame; it grows with what is seen.</summary>
    public Transform Room = null!;

    public Transform Painter = null!;

    /// <summary>One more after each level.</summary>
    public List<SceneObject> Stains = [];

    public Emitter Confetti = null!;
    public Text Title = null!;
    public Clip Cheer = null!;
    public Clip Moan = null!;

    private Painting canvas = null!;
    private float size;

    public string Hint => canvas.Hint;

    public void Open(int level)
    {
        foreach (var other in Paintings) other.Frame.SetActive(false);
        canvas = Paintings[level];
        canvas.Frame.SetActive(true);
        Transform.Position = canvas.Middle;
        size = World.MainCamera!.HalfHeight / UsualView;
        Room.LocalScale = new(size);
        Painter.LocalPosition = Painter.LocalPosition with { Z = (canvas.Rows / 2f + Edge) / size + 1.3f };
        for (var i = 0; i < Stains.Count; i++) Stains[i].SetActive(i <= level);
        DoderezorarGame.Instance!.m_Player.Look!.Figure.LocalScale = new(canvas.HeroSize);
    }

    /// <summary>A good way.</summary>
    public void Nod() => Painter.PunchTurn(new(16, 0, 0), 0.5f, 2);

    public void Laugh() => Painter.Object.Feel(Mood.Grin);

    /// <summary>Few swipes are left.</summary>
    public void Worry() => Painter.Object.Feel(Mood.Scared);

    /// <summary>Shows which tiles were forgotten.</summary>
    public void Regret(IEnumerable<GroundNode> tiles)
    {
        Painter.Object.Feel(Mood.Sad);
        DoderezorarGame.Instance!.m_Player.Look!.Figure.Object.Feel(Mood.Sad);
        Painter.Get<ClipPlayer>()!.Play(Moan, 0.2f);
        foreach (var tile in tiles)
        {
            if (tile.IsTrigged) continue;
            this.Count(0, 1, 0.25f, share => tile.NodeColor = Color.Lerp(tile.BaseColor, Color.Rgb(0xE0402F), share)).PingPong();
        }
    }

    /// <summary>All is painted: a wave runs over the tiles, the frame turns to gold, and one sees what it is.</summary>
    public void Reveal(IReadOnlyList<GroundNode> tiles, Player ball)
    {
        Painter.Object.Feel(Mood.Grin);
        Painter.Get<ClipPlayer>()!.Play(Cheer, 0.2f);
        var from = ball.Transform.Position;
        foreach (var tile in tiles)
        {
            var rest = tile.Transform.LocalPosition;
            tile.Transform.LocalMoveZTo(rest.Z - 0.5f, 0.12f).Delay(0.1f + Vector2.Distance(from.AsVector2(), tile.Transform.Position.AsVector2()) / WaveSpeed)
                .PingPong(2);
        }

        World.Sounds.Play("combo 5");
        ball.Look!.Leap(Transform.ToWorld(new Vector3(0.27f * UsualView, 0, canvas.Rows / 2f / size + 0.7f) * size), canvas.HeroSize * 1.5f);
        World.MainCamera!.HalfHeightTo(World.MainCamera!.HalfHeight * 0.94f, 1.2f).Ease(Ease.SineInOut);
        CallLater(Gild, GoldTime);
        CallLater(Tell, NameTime);
    }

    private void Gild()
    {
        canvas.GoldFrame.SetActive(true);
        canvas.GoldFrame.Transform.PunchScale(new(0.04f), 0.4f, 3);
        World.Sounds.Play("magic");
    }

    private void Tell()
    {
        World.Sounds.Play("star 3");
        canvas.Things.Object.SetActive(true);
        for (var i = 0; i < canvas.Things.ChildCount; i++)
        {
            var thing = canvas.Things[i];
            var full = canvas.Things[i].LocalScale;
            thing.LocalScale = default;
            thing.ScaleTo(full, 0.35f).Ease(Ease.BackOut).Delay(0.09f * i);
        }

        Title.Content = canvas.Name;
        Title.Object.SetActive(true);
        Title.Transform.LocalScale = new(0.2f);
        Title.Transform.ScaleTo(1, 0.4f).Ease(Ease.BackOut);
    }
}
