namespace Engine;

/// <summary>Where particles begin, and which way they go.</summary>
public enum EmitterSource
{
    /// <summary>Upwards, spread by <see cref="Emitter.Angle"/>, from a disc that lies flat.</summary>
    Cone,

    /// <summary>Outwards in all directions.</summary>
    Ball,

    /// <summary>Outwards within the upright plane: for flat games and screens.</summary>
    Circle,

    /// <summary>Upwards, from anywhere in a box.</summary>
    Box,
}

/// <summary>What becomes of the object when the last particle below it is gone.</summary>
public enum EmitterEnd
{
    Stay,
    Deactivate,
    Destroy,
}

/// <summary>Many particles at once.</summary>
/// <param name="Time">Seconds from the start of each round.</param>
/// <param name="Times">How often, one each <paramref name="Interval"/>.</param>
public record struct Burst(float Time, Between Count, int Times = 1, float Interval = 0.1f);

/// <summary>
/// Throws particles: little pictures that fly, turn, change and vanish. Lengths and speeds grow with the object's scale,
/// so an effect fits a world and a screen alike. Several on one object or below it play as one effect.
/// </summary>
public sealed partial class Emitter : Renderer
{
    // When they come.

    /// <summary>Seconds in which particles come; then it ends or begins another round.</summary>
    public float Duration = 1;

    public bool Loops;

    /// <summary>Seconds until the first one.</summary>
    public float Delay;

    public bool PlaysWhenEnabled = true;

    /// <summary>False lets nothing new come, while time goes on.</summary>
    public bool IsEmitting = true;

    /// <summary>Particles a second.</summary>
    public float Rate;

    /// <summary>Particles for each unit that the object moves.</summary>
    public float RatePerUnit;

    public List<Burst> Bursts = [];

    /// <summary>No more than this many live at once.</summary>
    public int Most = 1000;

    public EmitterEnd End;

    /// <summary>Goes on at its own pace whatever the game's clock does.</summary>
    public bool UsesRealTime;

    // Where they come from.

    public EmitterSource Source;

    /// <summary>Of the disc, ball or circle.</summary>
    public float Radius;

    /// <summary>Only from the edge or surface.</summary>
    public bool FromEdge;

    /// <summary>Half the angle of the cone, in degrees.</summary>
    public float Angle = 25;

    /// <summary>Of the box.</summary>
    public Vector3 Extent = Vector3.One;

    /// <summary>Turns all that, in degrees.</summary>
    public Vector3 SourceTurn;

    // How they begin.

    /// <summary>Seconds.</summary>
    public Between Lifetime = 1;

    public Between Speed = 1;

    /// <summary>The longer side of the picture.</summary>
    public Between Size = 0.3f;

    /// <summary>Degrees, counter-clockwise.</summary>
    public Between Turn;

    /// <summary>Degrees a second.</summary>
    public Between Spin;

    public ParticleColor Color = new();

    // What becomes of them.

    /// <summary>They move along with the object; else they stay where they are when it moves on.</summary>
    public bool IsLocal;

    /// <summary>Units a second faster each second: down for weight, up for smoke, sideways for wind.</summary>
    public Vector3 Pull;

    /// <summary>Share of the speed that they lose in a second, roughly.</summary>
    public float Drag;

    /// <summary>How far they swing from side to side, like leaves.</summary>
    public float Sway;

    /// <summary>Turns a second about their own axis, like falling paper.</summary>
    public float Flutter;

    /// <summary>What the size is multiplied with, from 0 at the start to 1 at the end of a life.</summary>
    public Curve? SizeOverLife;

    /// <summary>What the colour is multiplied with.</summary>
    public Gradient? ColorOverLife;

    // What they look like.

    /// <summary>One of them for each particle; without any it is a soft dot.</summary>
    public List<Sprite?> Pictures = [];

    /// <summary>Every particle goes through all pictures during its life.</summary>
    public bool FlipsPictures;

    /// <summary>The right side of the picture points where the particle flies.</summary>
    public bool FollowsWay;

    /// <summary>Seconds of the way that are added to the length, as on a photograph of something fast.</summary>
    public float Stretch;

    /// <summary>How long the trail behind each particle lasts; 0 for none.</summary>
    public float TrailSeconds;

    /// <summary>Share of the particle's size.</summary>
    public float TrailWidth = 0.3f;

    /// <summary>Light instead of paint: what lies behind shines through. Hardly seen on bright ground.</summary>
    public bool IsLight;

    /// <summary>Solid things instead of pictures. They need a material.</summary>
    public Mesh? Mesh;
}
