/*
 * Builds the light round a card from emitters with one still particle each. Effect makes an object
 * with a root emitter and calls Add, which hangs the visible rim below it; SkillMaker.Flash uses
 * the result as the template of its clip. Neither emitter plays when it is enabled, so something
 * else has to start them.
 */
namespace Content.Battle;

/// <summary>Light round a card, whatever the size of its place is.</summary>
internal static class Rims
{
    /// <summary>Parts with this tag take the shape of the rim as they are shown.</summary>
    private const string Edge = "Edge";

    /// <summary>
    /// One material for every rim. The colour belongs to the emitter, so rims of different colours
    /// can share it.
    /// </summary>
    private static readonly Material Glow = new("sprite")
    {
        Name = "Glow", Queue = Material.Queues.Clear, Blending = Blending.Alpha, WritesDepth = false, TestsDepth = false, IsTwoSided = true,
    };

    /// <summary>
    /// The root gets a duration but no material or burst here; what is seen comes from the child
    /// that Add makes.
    /// </summary>
    public static SceneObject Effect(Color color, float seconds)
    {
        var made = new SceneObject("Flash");
        var root = made.Add<Emitter>();
        root.Duration = seconds;
        root.PlaysWhenEnabled = false;
        Add(made, color, seconds);
        return made;
    }

    /// <summary>
    /// The emitter is returned so that a caller can change it further.
    /// </summary>
    public static Emitter Add(SceneObject parent, Color color, float seconds)
    {
        var rim = parent.Transform.Make<Emitter>("Rim");
        rim.Object.Tag = Edge;
        rim.Duration = seconds;
        rim.PlaysWhenEnabled = false;
        rim.IsLocal = true;
        rim.Material = Glow;
        // One particle at the start. With no speed and a lifetime of the whole duration, it stands
        // still and is the rim itself.
        rim.Bursts = [new(0, 1)];
        rim.Lifetime = seconds;
        rim.Speed = 0;
        rim.Size = 1;
        rim.Color = color;
        // Times are shares of the particle's life: in a flash of 0.7 s the light is full at 0.105
        // s and then fades to the end. The keys are white so that the hue comes from Color alone.
        rim.ColorOverLife = new((0, Color.White.Fade(0)), (0.15f, Color.White), (1, Color.White.Fade(0)));
        rim.SortingLayer = Field.Front;
        rim.Order = 5;
        return rim;
    }
}
