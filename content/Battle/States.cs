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
    private static readonly (string Name, string Effect, float Size)[] All =
    [
        ("guarded", "shine", 0.6f), ("dented", "chips", 0.6f), ("brave", "sparks", 0.55f), ("meek", "splash", 0.45f), ("slow", "dust", 0.55f),
        ("lucky", "shine", 0.6f),
        ("cosy", "hearts", 0.55f), ("hot", "fire", 0.7f), ("queasy", "bubbles", 0.6f), ("dizzy", "stars", 0.55f), ("asleep", "sleep", 0.7f),
        ("frozen", "freeze", 0.7f),
        ("silent", "notes", 0.5f), ("loud", "wave", 0.5f), ("hidden", "smoke", 0.6f),
    ];

    [Parcels]
    public static IEnumerable<Parcel> Effects()
    {
        foreach (var (name, effect, size) in All)
            yield return new($"battle/states/{name}.prefab", art => [Make(art, name, effect, size, Array.FindIndex(All, state => state.Name == name) + 1)]);
        yield return new("battle/streak.prefab", art => [Streak(art)]);
    }

    /// <summary>Ice and soup stay behind the glass, guards light up the rim, and everything else is seen everywhere.</summary>
    private static ParticleBuff.Style StyleOf(string state) => state switch
    {
        "frozen" or "queasy" => ParticleBuff.Style.Stencil,
        "guarded" => ParticleBuff.Style.ReplaceMesh,
        _ => ParticleBuff.Style.StencilAlways,
    };

    private static SceneObject Make(AssetStore art, string name, string effect, float size, int priority)
    {
        var made = new SceneObject(name);
        var root = made.Add<Emitter>();
        (root.Duration, root.Loops, root.PlaysWhenEnabled) = (Pause, true, false);
        var buff = made.Add<ParticleBuff>();
        (buff.priority, buff.style) = (priority, StyleOf(name));
        if (buff.style == ParticleBuff.Style.ReplaceMesh)
        {
            var rim = Rims.Add(made, Color.Rgb(0x9FD8FF), Pause);
            (rim.Loops, (rim.SortingLayer, rim.Order)) = (true, Place);
        }

        if (name == "frozen") buff.effects = ParticleBuff.Effect.Frozen;
        foreach (var emitter in Hang(art, made, effect, size, new(0, 0.25f)))
            if (!emitter.Loops) (emitter.Duration, emitter.Loops) = (Pause, true);
        return made;
    }

    /// <summary>For who topples several in a row.</summary>
    private static SceneObject Streak(AssetStore art)
    {
        var made = new SceneObject("Streak");
        var root = made.Add<Emitter>();
        (root.Duration, root.PlaysWhenEnabled) = (1, false);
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
