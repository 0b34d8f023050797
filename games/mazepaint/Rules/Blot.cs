/*
 * Gives the ball a soft body that takes its place from Ball in each late update, until Leap sets
 * it free. A swipe runs through SetOff, then Cover for freshly painted tiles, then Stop, which
 * ends the brush and either splashes or bumps. SetOff and Leap only choose a facing, and
 * OnLateUpdate turns the figure towards it bit by bit. Drops take the colour that Paint stored
 * last, so Paint has to come before the first splash.
 */
namespace DiviveZeri.Doderezorar;

/// <summary>The paint that lives: slides where the ball rolls, looks where it goes, and splashes against walls.</summary>
public sealed class Blot : Component
{
    private const float LongWay = 4;
    private const int Drops = 5, MostDrops = 60;

    /// <summary>How far it turns away from the player, in degrees aside and up.</summary>
    private static readonly Dictionary<Direction, (float Aside, float Up)> Faces = new()
    {
        [Direction.Left] = (46, -30), [Direction.Right] = (-46, -30), [Direction.Up] = (0, -66), [Direction.Down] = (0, -24), [Direction.None] = (0, -30),
    };

    private static readonly Quaternion Board = Rotation.FromEuler(-90, 0, 0);

    public Transform Ball = null!;
    public Transform Figure = null!;

    /// <summary>What takes the colour of the level.</summary>
    public MeshRenderer Skin = null!;

    /// <summary>A dot of paint, to be copied.</summary>
    public MeshRenderer Drop = null!;

    public SoundSource Brush = null!;
    public SoundSource Pops = null!;
    public Sound[] Splashes = [];
    public Sound Nose = null!;
    public Sound Pop = null!;

    private Quaternion facing = Face(Direction.None);
    private Color paint;
    private int tiles;
    private int drops;
    private bool isFree;

    public Studio Studio => DoderezorarGame.Instance!.m_Studio;

    public void Paint(Color color)
    {
        paint = color;
        Skin.Values.Set("_Color", color);
    }

    public void SetOff(Direction way)
    {
        facing = Face(way);
        tiles = 0;
        Figure.Object.Feel(Mood.Grin);
        Stretch(way, 1.22f);
        Brush.Play();
    }

    /// <summary>One more tile in this swipe.</summary>
    public void Cover()
    {
        if (!Brush.IsPlaying || isFree) return;
        // The count rises after it is used: the first tile of a swipe sounds at pitch 1, the
        // second at 1.06, the sixth at 1.3. SetOff begins again at 0.
        Pops.Pitch = 1 + 0.06f * tiles++;
        Pops.PlayOnce(Pop, 0.6f);
    }

    /// <param name="length">How many tiles it has come.</param>
    public void Stop(Direction way, float length)
    {
        Brush.Stop();
        // A tween still running from the last stop would write over the squashed scale set next.
        Transform.KillTweens();
        Stretch(way, 0.7f);
        Transform.ScaleTo(1, 0.24f).Ease(Ease.BackOut).Delay(0.05f);
        // Less than one tile means that the wall was right beside it, so there is a bump and no
        // paint flies.
        if (length < 1)
        {
            Brush.PlayOnce(Nose);
            Figure.Object.Feel(Mood.Surprised);
            Studio.Laugh();
            return;
        }

        // One step louder for each 2.5 tiles: length 2 gives index 0, 3 gives 1, 5 gives 2, and
        // long ways stay at the last. Splashes must hold at least one sound, or Clamp throws.
        Brush.PlayOnce(Splashes[Math.Clamp((int)(length / 2.5f), 0, Splashes.Length - 1)]);
        Splash(DirectionUtils.ToVector3(way));
        if (length >= LongWay) Studio.Nod();
    }

    /// <summary>Leaps out of the maze, to where it can be seen best.</summary>
    public void Leap(Vector3 to, float size)
    {
        // From here OnLateUpdate no longer pulls it back to the ball, which would undo the flight.
        isFree = true;
        Brush.Stop();
        facing = Face(Direction.None);
        Figure.Object.Feel(Mood.Grin);
        var from = Transform.Position;
        var before = Figure.LocalScale;
        this.Count(0, 1, 0.55f, share =>
        {
            // The arc is 0 at both ends and 3 units at half way, so the leap starts at its old
            // place and lands exactly on its goal.
            Transform.Position = Vector3.Lerp(from, to, share) - Vector3.UnitZ * 12 * share * (1 - share);
            Figure.LocalScale = Vector3.Lerp(before, new(size), share);
        }).Ease(Ease.SineInOut).OnDone(() => Transform.PunchScale(new(0.2f, 0.2f, -0.3f), 0.5f, 3));
    }

    protected override void OnLateUpdate()
    {
        if (!isFree) Transform.Position = Ball.Position + Vector3.UnitZ * MapAsset.Depth;
        Figure.LocalRotation = Rotation.Blend(Figure.LocalRotation, facing, Clock.Share(18));
    }

    private static Quaternion Face(Direction way) => Board * Rotation.FromEuler(Faces[way].Up, 180 + Faces[way].Aside, 0);

    private void Stretch(Direction way, float by)
    {
        // Keeps the volume: by 1.22 along the way gives about 0.905 on both other axes, and 1.22 *
        // 0.905 * 0.905 is about 1.
        var across = 1 / MathF.Sqrt(by);
        Transform.LocalScale = way is Direction.Left or Direction.Right ? new(by, across, across) : new(across, by, across);
    }

    /// <summary>Drops fly onto the wall, and stay there.</summary>
    private void Splash(Vector3 way)
    {
        // The total counts over all splashes of this component, so after twelve full ones no more
        // drops are made.
        for (var i = 0; i < Drops && drops < MostDrops; i++, drops++)
        {
            var drop = World.Instantiate(Drop);
            drop.Object.SetActive(true);
            drop.Values.Set("_Color", paint);
            // Swapping X and Y turns a way along one axis into the other axis, so drops scatter
            // sideways along the wall.
            var aside = new Vector3(way.Y, way.X, 0) * World.Dice.Range(-0.55f, 0.55f);
            var wall = Ball.Position + way * World.Dice.Range(0.72f, 1.2f) + aside + new Vector3(0, 0, 0.08f);
            drop.Transform.Position = Ball.Position;
            drop.Transform.LocalScale = new(World.Dice.Range(0.5f, 1.2f));
            drop.Transform.MoveTo(wall, 0.12f + 0.03f * i);
        }
    }
}
