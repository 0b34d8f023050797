using Zuz.Battle;

namespace Content.Battle;

/// <summary>Writes the timeline of a skill. Times are seconds from its start; hits count from 1, and each has targets of its own.</summary>
internal sealed class SkillMaker(AssetStore art, string name)
{
    private const float Moment = 0.05f;

    private readonly Timeline timeline = new() { Name = name };
    private readonly List<EngineObject> things = [];

    public IReadOnlyList<EngineObject> Made => [timeline, .. things];

    public SkillMaker End(float at)
    {
        timeline.OwnLength = at;
        return this;
    }

    /// <summary>From now on the next skill may begin.</summary>
    public SkillMaker Next(float at) => Event(at, BattlePlayer.NextEvent, "");

    public SkillMaker Event(float at, string name, string param, int segment = 0) =>
        Add<EventTrack>(new EventClip { template = { eventName = name, param = param } }, at, Moment, track => track.segment = segment);

    /// <summary>The moment when the blow does what it does.</summary>
    public SkillMaker Hit(int number, float at) => Event(at, "OnHit", $"{number - 1}", number - 1);

    public SkillMaker Motion(float at, string motion) => Add<AnimationTriggerTrack>(new AnimationTriggerClip { template = { trigger = motion } }, at, Moment);

    public SkillMaker Sound(float at, string sound, float volume = 1) =>
        Add<SoundTrack>(new SoundAsset(art.Get<Sound>("sounds/" + sound)) { Volume = volume }, at, Moment);

    public SkillMaker Loop(float at, float seconds, string sound, float volume = 0.7f) =>
        Add<SoundTrack>(new SoundAsset(art.Get<Sound>("sounds/" + sound)) { Volume = volume, IsLoop = true }, at, seconds);

    /// <summary>The sound of a blow. Who has nobody left to hit is not heard.</summary>
    public SkillMaker Blow(int number, float at, string sound) =>
        Add<AudioExTrack>(new SoundAsset(art.Get<Sound>("sounds/" + sound)), at, Moment, track => track.segment = number - 1);

    public SkillMaker Shake(float at, string strength) => Add<CameraShakeTrack>(new CameraShakeClip { template = { trigger = strength } }, at, Moment);

    /// <summary>A picture of the card flies at the first target and home. It touches it after a third of the time.</summary>
    public SkillMaker Lunge(float seconds, int number = 1) =>
        Add<MoveAttackTrack>(new MoveAttackClip { template = { moveAttackConfig = Lunges.Make(0.5f) } }, 0, seconds, track => track.segment = number - 1);

    /// <summary>Particles, toys and pictures at the places of those whom a blow hits.</summary>
    public SkillMaker Show(int number, float at, float seconds, Action<EffectMaker> write) =>
        Add<ParticleAttackTrack>(new ParticleAttackClip { template = { effectTemplate = Effect(seconds, write) } }, at, seconds,
            track => track.segment = number - 1);

    /// <summary>The same for the hero alone, cut to the window of his card.</summary>
    public SkillMaker ShowInside(float at, float seconds, Action<EffectMaker> write) =>
        Add<CrazingTrack>(new CrazingClip { template = { effectTemplate = Effect(seconds, write) } }, at, seconds);

    /// <summary>Particles that stay with the hero's card, wherever it goes.</summary>
    public SkillMaker Carry(float at, float seconds, string particles, float size = 1) => Add<ParticleSpawnTrack>(
        new ParticleSpawnClip { template = { effectTemplate = Effect(seconds, effect => effect.Particles(Spot.Hero, particles, size)) } }, at, seconds);

    /// <summary>The rims of those whom a blow reaches light up.</summary>
    public SkillMaker Flash(int number, float at, float seconds, Color color)
    {
        var rim = Rims.Effect(color, seconds);
        things.Add(rim);
        return Add<FlashTrack>(new FlashClip { template = { effectTemplate = rim } }, at, seconds,
            track => (track.segment, track.bindingStamp) = (number - 1, TrackBindingStamp.Binding_Dest));
    }

    /// <summary>Moves the hero's whole place, forwards for each side.</summary>
    public SkillMaker Move(float at, Clip motion) =>
        Add<TransformAnimationTrack>(new TransformAnimationClip { template = { clip = motion, shouldDistinguishNodeFoward = true } }, at, motion.Length);

    /// <summary>The whole place swells and shrinks, as whoever gives or takes something does.</summary>
    public SkillMaker Pulse(float at, float seconds, ShrinkBehaviour.ShrinkType kind) =>
        Add<ShrinkTrack>(new ShrinkClip { template = { shrink = kind } }, at, seconds);

    /// <summary>For whoever will not need them any more: the signs of his states go at once.</summary>
    public SkillMaker HideBars(float at, float seconds) => Add<HudTrack>(new HudClip(), at, seconds);

    /// <summary>Dyes the hero, or the first target.</summary>
    public SkillMaker Tint(float at, float seconds, Color color, int number = 0)
    {
        var clip = new SpriteColorClip { template = { sourceColor = color, destColor = Color.White, curve = Curve.Flat((0, 0), (0.6f, 0), (1, 1)) } };
        var (segment, whom) = number > 0 ? (number - 1, TrackBindingStamp.Binding_Dest) : (0, TrackBindingStamp.Binding_Src);
        return Add<SpriteColorTrack>(clip, at, seconds, track =>
        {
            track.mask = 1 << Field.Figure;
            track.segment = segment;
            track.bindingStamp = whom;
        });
    }

    public SkillMaker Gray(float at, float seconds, Curve share) => Add<GraynessTrack>(new GraynessClip { template = { curve = share } }, at, seconds);

    public SkillMaker Dissolve(float at, float seconds, Curve share) =>
        Add<CardDissolveTrack>(new CardDissolveClip { template = { dissolve = share } }, at, seconds);

    /// <summary>All of the fight becomes slower, until the event "slow#1" gives it its own pace back.</summary>
    public SkillMaker Slow(float at, float seconds, float pace) =>
        Add<TimelineTrack>(new BulletTimeClip { template = { BulletTimeTimeScale = pace } }, at, seconds);

    public SkillMaker Pace(float at, float seconds, Curve speed) =>
        Add<AnimationSpeedTrack>(new AnimationSpeedClip { template = { speedCurve = speed } }, at, seconds);

    /// <summary>The hero leaves the card, much larger, and is back at the end.</summary>
    public SkillMaker Leap(float at, float seconds, string motion, float delay = 0.3f)
    {
        var rise = 0.27f / seconds;
        var fall = 1 - 0.2f / seconds;
        var clip = new JumpoutClip();
        clip.template.inner = new() { alphaCurve = Curve.Steps((0, 0), (0.995f, 1)), alphaLayer = 1 << Field.Figure };
        clip.template.outter = new()
        {
            alphaCurve = Curve.Constant(1), animatorTrigger = motion, animationDelay = delay,
            scaleCurve = Curve.Smooth((0, 0.45f), (rise * 0.7f, 1.08f), (rise, 1), (fall, 1), (1, 0.45f)),
        };
        clip.template.jumpoutLayer = 1 << Field.Figure | 1 << Field.Effect;
        return Add<JumpoutTrack>(clip, at, seconds);
    }

    private SceneObject Effect(float seconds, Action<EffectMaker> write)
    {
        var effect = new EffectMaker(art, $"{name} {things.Count + 1}", seconds);
        write(effect);
        things.Add(effect.Made);
        return effect.Made;
    }

    private SkillMaker Add<T>(PlayableAsset asset, float at, float seconds, Action<T>? set = null) where T : TimelineTrack, new()
    {
        var track = new T { Name = typeof(T).Name };
        set?.Invoke(track);
        track.Add(asset, at, seconds);
        timeline.Tracks.Add(track);
        return this;
    }
}
