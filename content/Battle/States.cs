using Zuz.Battle;

namespace Content.Battle;

/// <summary>What one sees on a card as long as a state lasts, and other effects that battles ask for by name.</summary>
public static class States
{
    /// <summary>Seconds until it is played again.</summary>
    private const float Pause = 1.7f;

    /// <summary>Above all cards, but below the veil: who waits in the dark waits with his state.</summary>
    private static readonly (int Layer, int Order) Place = (Field.Bars, 5000);

    /// <summary>In the order of the script that names them: of several, the later one is shown.</summary>
    private static readonly (string Name, string Effect, float Size, float Height)[] All =
    [
        ("guarded", "shine", 0.6f, 0.25f), ("dented", "chips", 0.6f, 0.25f), ("brave", "sparks", 0.55f, 0.25f), ("meek", "splash", 0.35f, 0.75f),
        ("slow", "dust", 0.55f, 0.25f), ("lucky", "shine", 0.6f, 0.25f), ("cosy", "hearts", 0.55f, 0.25f), ("hot", "fire", 0.55f, -0.5f),
        ("queasy", "bubbles", 0.6f, 0.25f), ("dizzy", "stars", 0.55f, 0.25f), ("asleep", "sleep", 0.7f, 0.25f), ("frozen", "freeze", 0.7f, 0.25f),
        ("silent", "notes", 0.5f, 0.25f), ("loud", "wave", 0.5f, 0.25f), ("hidden", "smoke", 0.6f, 0.25f),
    ];

    [Parcels]
    public static IEnumerable<Parcel> Effects()
    {
        for (var i = 0; i < All.Length; i++)
        {
            var (number, (name, effect, size, height)) = (i + 1, All[i]);
            yield return new($"battle/states/{name}.prefab", art => [Make(art, name, effect, size, height, number)]);
        }

        yield return new("battle/streak.prefab", art => [Streak(art)]);
    }

    /// <summary>Ice and soup stay behind the glass, guards light up the rim, and everything else is seen everywhere.</summary>
    private static ParticleBuff.Style StyleOf(string state) => state switch
    {
        "frozen" or "queasy" => ParticleBuff.Style.Stencil,
        "guarded" => ParticleBuff.Style.ReplaceMesh,
        _ => ParticleBuff.Style.StencilAlways,
    };

    private static SceneObject Make(AssetStore art, string name, string effect, float size, float height, int priority)
    {
        var made = new SceneObject(name);
        var root = made.Add<Emitter>();
        root.Duration = Pause;
        root.Loops = true;
        root.PlaysWhenEnabled = false;
        var buff = made.Add<ParticleBuff>();
        buff.priority = priority;
        buff.style = StyleOf(name);
        if (buff.style == ParticleBuff.Style.ReplaceMesh)
        {
            var rim = Rims.Add(made, Color.Rgb(0x9FD8FF), Pause);
            (rim.Loops, (rim.SortingLayer, rim.Order)) = (true, Place);
        }

        if (name == "frozen") buff.effects = ParticleBuff.Effect.Frozen;
        foreach (var emitter in Hang(art, made, effect, size, new(0, height)))
            if (!emitter.Loops)
            {
                emitter.Duration = Pause;
                emitter.Loops = true;
            }

        return made;
    }

    /// <summary>For who topples several in a row.</summary>
    private static SceneObject Streak(AssetStore art)
    {
        var made = new SceneObject("Streak");
        var root = made.Add<Emitter>();
        root.Duration = 1;
        root.PlaysWhenEnabled = false;
        Hang(art, made, "stars", 1, default);
        Hang(art, made, "confetti", 0.6f, default);
        return made;
    }

    private static Emitter[] Hang(AssetStore art, SceneObject parent, string effect, float size, Vector2 shift)
    {
        var part = art.Get<SceneObject>("effects/" + effect).Copy();
        part.Transform.SetParent(parent.Transform, keepPose: false);
        part.Transform.SetLocalPose(new(shift, Field.Above), Quaternion.Identity, new(size));
        var emitters = part.GetAllBelow<Emitter>(true);
        foreach (var emitter in emitters)
            (emitter.PlaysWhenEnabled, emitter.End, (emitter.SortingLayer, emitter.Order)) = (false, EmitterEnd.Stay, Place);
        return emitters;
    }
}
