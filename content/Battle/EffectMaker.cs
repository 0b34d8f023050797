using Zuz.Battle;

namespace Content.Battle;

/// <summary>Where a part of an effect is shown.</summary>
internal enum Spot
{
    /// <summary>On each target.</summary>
    Target,
    Hero,

    /// <summary>On its way from the hero to each target.</summary>
    Way,
    TargetRow,
    TargetSide,
    OwnSide,
    Middle,

    /// <summary>In the middle too, upright for who fights upwards and upside down for the others.</summary>
    MiddleAhead,
}

/// <summary>How a thing of an effect moves, in seconds since the effect began. What is not given rests.</summary>
internal sealed record Moves(Curve? X = null, Curve? Y = null, Curve? Size = null, Curve? Turn = null, Curve? Opacity = null)
{
    /// <summary>Up with a little overshoot, and away at the end.</summary>
    public static Moves Pop(float seconds, float start = 0) =>
        new(Size: Curve.Smooth((start, 0), (start + 0.12f, 1.15f), (start + 0.2f, 1), (start + seconds - 0.12f, 1), (start + seconds, 0)));

    /// <summary>Out of the sky.</summary>
    public static Moves Drop(float seconds, float height, float fall = 0.25f) => new(
        Y: new(new CurveKey(0, height, 0, -1), new CurveKey(fall, 0, -2 * height / fall, 0)), Size: Curve.Steps((0, 0), (0.01f, 1), (seconds, 0)));
}

/// <summary>Writes one effect of a skill: particles, toys and pictures at the places of those who take part.</summary>
internal sealed class EffectMaker
{
    /// <summary>The way for which flying things are made.</summary>
    private const float Way = 4;

    private readonly AssetStore art;
    private readonly ParticleConfig config;
    private readonly Clip clip;
    private int count;

    public EffectMaker(AssetStore art, string name, float seconds)
    {
        this.art = art;
        clip = new(name, seconds);
        Made = new(name);
        var root = Made.Add<Emitter>();
        root.Duration = seconds;
        root.PlaysWhenEnabled = false;
        config = Made.Add<ParticleConfig>();
        config.destPoint = new(Way, 0, 0);
        config.stretch = ParticleConfig.StretchMode.Stretch_X;
        var animator = Made.Add<Animator>();
        animator.Controller = new() { Name = name, States = [new("play", clip)] };
        Made.Add<AnimatorHub>().animators = [animator];
    }

    public SceneObject Made { get; }

    /// <summary>Ready particles, such as "hit".</summary>
    public EffectMaker Particles(Spot spot, string name, float size = 1, Color? color = null, float delay = 0, Vector2 shift = default)
    {
        var made = art.Get<SceneObject>("effects/" + name).Copy();
        made.Name = name;
        made.Transform.SetParent(PlaceOf(spot), keepPose: false);
        made.Transform.SetLocalPose(new(shift, Field.Above), Quaternion.Identity, new(size));
        foreach (var emitter in made.GetAllBelow<Emitter>(true))
        {
            emitter.PlaysWhenEnabled = false;
            emitter.End = EmitterEnd.Stay;
            emitter.SortingLayer = Field.Front;
            emitter.Order = 10;
            emitter.Delay += delay;
            if (color is { } dye) emitter.Color = dye;
        }

        return this;
    }

    /// <summary>A toy that moves.</summary>
    /// <param name="pose">Degrees.</param>
    public EffectMaker Toy(Spot spot, string name, float size, Moves moves, Vector3 pose = default, Vector2 shift = default)
    {
        var toy = art.Get<SceneObject>("toys/" + name).Copy();
        foreach (var part in toy.GetAllBelow<MeshRenderer>(true))
        {
            part.SortingLayer = Field.Front;
            part.Order = 2;
            part.CastsShadow = false;
        }

        Hang(spot, toy, size, moves, Rotation.FromEuler(pose), shift);
        return this;
    }

    /// <summary>A flat picture of the skin that moves.</summary>
    /// <param name="order">Below 0 it lies behind all who are bright.</param>
    public EffectMaker Picture(Spot spot, string name, float size, Moves moves, Color? color = null, float turn = 0, Vector2 shift = default, int order = 1)
    {
        var shown = new SceneObject(name);
        var picture = shown.Add<SpriteRenderer>();
        picture.Sprite = art.Get<Sprite>("skin/" + name);
        picture.Material = Field.Flat;
        picture.Color = color ?? Color.White;
        picture.SortingLayer = order < 0 ? Field.LitCards : Field.Front;
        picture.Order = order;
        var mover = Hang(spot, shown, size, moves, Rotation.FromEuler(0, 0, turn), shift);
        shown.Name = "Picture";
        if (moves.Opacity is { } opacity) clip.Add($"{PathOf(mover)}/Shape/Picture", "SpriteRenderer.Color", null, null, null, opacity);
        return this;
    }

    /// <summary>Light, or something thick, from the hero to each target.</summary>
    public EffectMaker Beam(Color color, float seconds)
    {
        var sprite = art.Get<Sprite>("skin/effect/beam");
        var place = PlaceOf(Spot.Way);
        var beam = place.Make<SpriteRenderer>("Beam");
        beam.Sprite = sprite;
        beam.Material = Field.Flat;
        beam.Color = color;
        beam.SortingLayer = Field.Front;
        beam.Order = 1;
        beam.Transform.SetLocalPose(new(Way / 2, 0, Field.Above), Quaternion.Identity, new(Way / sprite.Size.X, 1, 1));
        clip.Add($"{Spot.Way}/Beam", "Scale", null, Curve.Flat((0, 0), (0.05f, 1.2f), (seconds * 0.6f, 1), (seconds, 0)));
        return this;
    }

    /// <summary>They fly an eight round each target.</summary>
    public EffectMaker Bees()
    {
        const int count = 3;
        for (var i = 0; i < count; i++)
        {
            var x = new Curve();
            var y = new Curve();
            for (var time = 0f; time <= 1.5f; time += 0.05f)
            {
                var turn = time * 5 + i * 2 * MathF.PI / count;
                x.Add(new(time, MathF.Sin(turn)));
                y.Add(new(time, 0.5f * MathF.Sin(2 * turn)));
            }

            Toy(Spot.Target, "bee", 0.45f, new(x, y, Moves.Pop(1.5f).Size), new(0, 150, 0));
        }

        return this;
    }

    /// <summary>The time of a flight, along an arc, turned the way it goes.</summary>
    public static Moves Flight(float start, float seconds, float arc = 0, float turns = 0) => new(
        Curve.Linear((start, 0), (start + seconds, Way)),
        arc == 0 ? null : new(new CurveKey(start, 0, 0, 4 * arc / seconds), new CurveKey(start + seconds, 0, -4 * arc / seconds, 0)),
        Curve.Steps((0, 0), (start, 1), (start + seconds, 0)), turns == 0 ? null : Curve.Linear((start, 0), (start + seconds, 360 * turns)));

    /// <summary>Mover, shape and thing: the first is moved by the clip, the second stays as it is on stretched ways.</summary>
    private Transform Hang(Spot spot, SceneObject thing, float size, Moves moves, Quaternion pose, Vector2 shift)
    {
        var place = PlaceOf(spot);
        var mover = place.Make<Transform>($"Mover {++count}");
        mover.LocalPosition = new(shift, Field.Above);
        var shape = mover.Make<Transform>("Shape");
        if (spot == Spot.Way) shape.Object.Add<Unstretched>().stretched = place;
        thing.Transform.SetParent(shape, keepPose: false);
        thing.Transform.SetLocalPose(default, pose, new(size));

        var path = PathOf(mover);
        if (moves.X is not null || moves.Y is not null) clip.Tracks.Add(new(path, "Position", moves.X, moves.Y) { Rest = Curve.Constant(1) });
        var grown = Framed(moves.Size ?? Curve.Constant(1));
        clip.Add(path, "Scale", grown, grown, grown);
        if (moves.Turn is { } turn) clip.Add(path + "/Shape", "Turn", null, null, turn);
        return mover;
    }

    /// <summary>Nothing is seen before the effect begins, nor after its end.</summary>
    private Curve Framed(Curve size)
    {
        const float moment = 0.002f;
        return new([
            new(0, 0), .. size.Keys.Select(key => key with { Time = Math.Clamp(key.Time, moment, clip.Length - 2 * moment) }).GroupBy(key => key.Time)
                .Select(keys => keys.Last()),
            new(clip.Length - 2 * moment, size.At(clip.Length)), new(clip.Length - moment, 0),
        ]);
    }

    private string PathOf(Transform place) => place.Parent == Made.Transform ? place.Name : $"{PathOf(place.Parent!)}/{place.Name}";

    private Transform PlaceOf(Spot spot)
    {
        if (Made.Transform.Find(spot.ToString()) is { } known) return known;
        var made = Made.Transform.Make<Transform>(spot.ToString()).Object;
        switch (spot)
        {
            case Spot.Target: config.destEffect = made; break;
            case Spot.Hero: config.sourceEffect = made; break;
            case Spot.Way: config.flyingEffect = made; break;
            case Spot.TargetRow: config.destRowEffect = made; break;
            case Spot.TargetSide: config.destAreaEffect = made; break;
            case Spot.OwnSide: config.sourceAreaEffect = made; break;
            case Spot.MiddleAhead: config.centerFlipedEffect = made; break;
            default: config.centerEffect = made; break;
        }

        return made.Transform;
    }
}
