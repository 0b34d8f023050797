/*
 * Lists the skills as pairs of a name and a writer, and turns each pair into a parcel through
 * Reactions.Skill. A writer is one chain of calls on a SkillMaker, with shorthands such as Strike
 * and Throw among them. Each call that adds something gets a track of its own at the time given,
 * so a chain need not be in order of time. Every skill calls Next, after which another may begin,
 * and a later End, which sets the length of the timeline. Effects are numbered in the order of the
 * calls, so moving a Show or a Strike renames those after it.
 */
using static Content.Battle.Spot;

namespace Content.Battle;

/// <summary>What the heroes can do, by faction. A skill's path is its name in small letters, without signs.</summary>
public static partial class Skills
{
    /// <summary>
    /// Turns in degrees about the upright axis, given to toys as their pose. Ahead is a quarter
    /// turn, for what flies point first, such as arrows and hooks; Facing is a half turn, for what
    /// shows its front, such as the gate or the clock.
    /// </summary>
    private static readonly Vector3 Ahead = new(0, 90, 0), Facing = new(0, 180, 0);

    /// <summary>
    /// Joins the four lists; a new list has to be added here to be found. Names must differ across
    /// all of them and from those in Reactions.All, since the name alone makes the path. Only the
    /// writers are handed on here; they run when a parcel's function is called.
    /// </summary>
    [Parcels]
    public static IEnumerable<Parcel> All() =>
        from skill in TinBanner.Concat(LanternCrew).Concat(BrambleCourt).Concat(Others) select Reactions.Skill(skill.Name, skill.Write);

    /// <summary>
    /// Built anew at each reading. Keys inside a Show count from the start of that Show: in
    /// "special delivery" it starts at 0.2, so the glove's key at 0.95 is 1.15 on the timeline, the
    /// time of the Strike. Keys for Gray and Dissolve are shares of the clip instead: "nobody home"
    /// is fully gray from 0.3 to 0.8 of 1.9 s, that is from 0.57 to 1.52, and the blow at 1.05
    /// falls between. In "stand back" the muzzle's delay, the cannon's kick, the Strike and the
    /// Shake all meet at 1 s; move them together.
    /// </summary>
    private static (string Name, Action<SkillMaker> Write)[] Others =>
    [
        ("bonk", skill => skill.Lunge(1).Sound(0, "card throw").Strike(1, 0.33f, "hit", "hit soft").Next(0.75f).Sound(0.95f, "card land").End(1)),
        ("foot down", skill => skill.Motion(0, "stomp").Sound(0.25f, "effort").Move(0, Rise(0.6f, 0.5f)).Strike(1, 0.5f, "dust", "giant step", 1.2f)
            .Shake(0.5f, "great").Next(1).End(1.2f)),
        ("cold nose", skill => skill.Motion(0, "roar").Show(1, 0, 0.5f, effect => effect.Particles(Hero, "steam", 1.4f))
            .Throw(1, 0.45f, 0.7f, "icicle", 1.2f, Ahead).Sound(0.45f, "icicle")
            .Strike(1, 0.7f, "freeze", "ice crack").Tint(0.7f, 0.6f, Color.Rgb(0x9FE6FF), 1).Next(1).End(1.2f)),
        ("winter again", skill => skill.Motion(0, "pound").Sound(0, "boss comes").Loop(0.6f, 1, "wind loop").Motion(0.65f, "pound")
            .Show(1, 0.3f, 1.6f, effect => effect.Particles(Middle, "snow", 3, shift: new(0, 3)))
            .Show(1, 0.6f, 0.7f, effect => effect.Toy(Target, "snow heap", 0.9f, new(Size: Curve.Flat((0, 0), (0.5f, 1), (0.69f, 1), (0.7f, 0))), Facing,
                new(0, 0.5f)))
            .Strike(1, 1.2f, "freeze", "snow hit", 1.2f).Shake(1.2f, "giant").Hit(2, 1.7f).Sound(1.7f, "freeze").Next(2).End(2.3f)),
        ("sign here", skill => skill.Motion(0, "throw").Sound(0, "paper flip").Throw(1, 0.25f, 0.5f, "ticket", 1.3f, Facing, 0.8f, 1)
            .Strike(1, 0.5f, "chips", "stamp", 0.7f, Color.Rgb(0xFFF6E5)).Next(0.8f).End(1)),
        ("special delivery", skill => skill.Motion(0, "wave").Sound(0, "bicycle bell")
            .Show(1, 0.2f, 1.3f, effect => effect.Toy(Target, "gift", 1.3f, Moves.Drop(1.1f, 7, 0.5f), Facing, new(0, -0.5f))
                .Toy(Target, "boxing glove", 1.2f,
                    new(Y: Curve.Flat((0.85f, 0), (0.95f, 1.1f), (1.25f, 0.9f)), Size: Curve.Steps((0, 0), (0.85f, 1), (1.25f, 0))), Facing))
            .Sound(0.7f, "land").Shake(0.7f, "light").Sound(1.05f, "boing")
            .Strike(1, 1.15f, "confetti", "punch 4", 1.2f).Shake(1.15f, "heavy").Next(1.6f).End(1.8f)),
        ("knock knock", skill => skill.Dissolve(0, 0.9f, Curve.Linear((0, 0), (0.2f, 0.6f), (0.8f, 0.6f), (1, 0)))
            .Sound(0.15f, "tap 1").Sound(0.3f, "tap 1").Show(1, 0.1f, 0.9f, effect => effect.Toy(Target, "door", 0.8f, Moves.Pop(0.8f), Facing, new(0, -0.8f)))
            .Strike(1, 0.5f, "smoke", "door", 0.8f).Next(0.85f).End(1.1f)),
        ("nobody home", skill => skill.Motion(0, "sway").Sound(0, "switch off").Gray(0, 1.9f, Curve.Linear((0, 0), (0.3f, 1), (0.8f, 1), (1, 0)))
            .Move(0.2f, Tremble(0.8f)).Loop(0.2f, 0.8f, "wind loop")
            .Strike(1, 1.05f, "smoke", "vanish", 1.2f).Tint(1.05f, 0.6f, Color.Rgb(0xB7B5F2), 1).Shake(1.05f, "heavy")
            .Next(1.6f).Sound(1.7f, "switch on").End(1.9f)),
        ("stand back", skill => skill.Loop(0, 0.5f, "roll wood loop").Loop(0.5f, 0.5f, "fuse loop")
            .Show(1, 0, 1.8f, effect =>
            effect.Toy(Hero, "cannon", 1.1f, new(X: Curve.Flat((0, 2.5f), (0.4f, 0), (1, 0), (1.06f, 0.35f), (1.3f, 0), (1.8f, 2.5f))), new(0, 270, 0),
                new(0, -0.4f))
                .Particles(Hero, "muzzle", 2.4f, delay: 1))
            .Strike(1, 1, "explosion", "explosion 4", 0.8f).Show(1, 1, 0.8f, effect => effect.Particles(TargetSide, "confetti", 1.4f)).Shake(1, "giant")
            .Next(1.5f).End(1.8f)),
    ];

    /// <summary>
    /// A Lunge touches its target after a third of its time, and the Strike has to agree: 1.05 s in
    /// "pan" gives 0.35, and the blow is at 0.34. "one line thanks" slows the fight with "slow#0.3"
    /// and must give the pace back with "slow#1", here at 0.72, just before the blow. "spare
    /// screws" raises OnRevive 0.05 s before its hit; keep that order. In "forty turns" each Dart
    /// starts 0.1 s before its Strike and arrives with it. The last ball of "i packed a bigger one"
    /// is shown at 1.3 and falls for 0.4, which makes the 1.7 of Strike 3.
    /// </summary>
    private static (string Name, Action<SkillMaker> Write)[] TinBanner =>
    [
        ("shield first", skill => skill.Lunge(1).Sound(0, "sword draw").Sound(0.12f, "card throw")
            .Show(1, 0, 0.35f, effect => effect.Picture(Hero, "effect/shield", 0.8f, Moves.Pop(0.34f), Color.Rgb(0x8FD0FF)))
            .Strike(1, 0.33f, "sparks", "block", 1.1f).Next(0.75f).Sound(0.95f, "card land").End(1)),
        ("closed for lunch", skill => skill.Motion(0, "block")
            .Show(1, 0.3f, 1.4f, effect => effect.Toy(Middle, "fort gate", 1.2f, Moves.Drop(1.4f, 6), Facing, new(0, -0.8f))
                .Toy(Middle, "padlock", 1, new(Size: Curve.Smooth((0, 0), (0.8f, 0), (0.9f, 1.3f), (1, 1), (1.35f, 1), (1.4f, 0))), Facing, new(0, -0.3f)))
            .Sound(0.55f, "gate down").Shake(0.55f, "heavy").Hit(1, 0.65f).Sound(0.65f, "shield up").Shields(1, 0.65f).Sound(1.1f, "magnet click").Next(1.4f)
            .End(1.7f)),
        ("roll and run", skill => skill.Motion(0, "march").Move(0, Beats(0.2f, 0.35f, 0.5f)).Ring(1, 0.1f, 0.8f).Strike(1, 0.2f, "hit", "punch 1", 0.7f)
            .Ring(2, 0.25f, 1).Strike(2, 0.35f, "hit", "punch 2", 0.85f)
            .Ring(3, 0.4f, 1.3f).Strike(3, 0.5f, "hit", "punch 3").Next(0.75f).End(0.9f)),
        ("all together now", skill => skill.Motion(0, "march").Sound(0, "drum roll").Move(0.4f, Beats(0.05f, 0.3f, 0.55f, 0.8f)).Sound(0.45f, "step wood")
            .Sound(0.7f, "step wood").Sound(0.95f, "step wood")
            .Strike(1, 1.2f, "notes", "buff").Tint(1.2f, 0.5f, Color.Rgb(0xFFE58A)).Next(1.6f).End(1.8f)),
        ("percussive repair", skill => skill.Lunge(1.2f).Sound(0, "question").Strike(1, 0.39f, "sparks", "hammer")
            .Show(1, 0.45f, 0.8f, effect => effect.Particles(Target, "heal"))
            .Next(0.85f).Sound(1.05f, "check mark").End(1.2f)),
        ("spare screws", skill => skill.Motion(0, "cast").Loop(0.4f, 0.9f, "gear loop")
            .Show(1, 0.4f, 1.3f, effect => effect.Toy(Target, "big gear", 0.9f, Spin(1.3f, 1), Facing, new(-0.3f, 0.1f))
            .Toy(Target, "small gear", 0.9f, Spin(1.3f, -2), Facing, new(0.45f, 0.4f)))
            .Event(1.25f, "OnRevive", "0").Hit(1, 1.3f).Sound(1.3f, "unlock").Show(1, 1.3f, 0.7f, effect => effect.Particles(Target, "shine", 1.2f)).Next(1.7f)
            .End(1.9f)),
        ("apple please", skill => skill.Sound(0, "pop 1").Motion(0.2f, "volley").Sound(0.2f, "reload")
            .Show(1, 0, 0.7f, effect => effect.Toy(Target, "apple", 0.7f, new(Y: Curve.Flat((0, 1.2f), (0.12f, 0)), Size: Curve.Steps((0, 1), (0.7f, 0))),
                Facing, new(0, 0.7f)))
            .Throw(1, 0.55f, 0.7f, "arrow", 0.9f, Ahead).Sound(0.55f, "sling").Strike(1, 0.7f, "chips", "crunch", 1.3f, Color.Rgb(0xCC3A3A)).Next(0.9f)
            .End(1.1f)),
        ("one line thanks", skill => skill.Motion(0, "volley").Event(0.35f, "OnLuaCallback", "slow#0.3").Throw(1, 0.35f, 0.75f, "arrow", 1.3f, Ahead)
            .Sound(0.35f, "slow in").Event(0.72f, "OnLuaCallback", "slow#1")
            .Strike(1, 0.75f, "hit", "javelin hit", 1.1f).Sound(0.75f, "slow out").Shake(0.75f, "heavy").Next(1.1f).End(1.3f)),
        ("pan", skill => skill.Lunge(1.05f).Sound(0, "whoosh 2").Strike(1, 0.34f, "stars", "gong", 1.1f).Shake(0.34f, "heavy").Next(0.8f).End(1.05f)),
        ("dinner", skill => skill.Carry(0, 1, "steam").Sound(0, "bicycle bell").Motion(0.2f, "throw").Sound(0.4f, "throw")
            .Show(1, 0.4f, 0.5f, effect => effect.Toy(Way, "pizza", 0.8f, EffectMaker.Flight(0, 0.5f, 1.2f, 1), Facing)).Strike(1, 0.9f, "hearts", "munch")
            .Next(1.3f).Sound(1.5f, "burp").End(1.6f)),
        ("little heart", skill => skill.Motion(0, "bless").Pulse(0, 0.7f, ShrinkBehaviour.ShrinkType.attack).Send(1, 0.35f, 0.7f, "effect/heart", 0.8f, null)
            .Sound(0.35f, "swipe").Strike(1, 0.7f, "heal", "heal").Tint(0.7f, 0.5f, Color.Rgb(0xFFAFC0), 1).Next(0.95f).End(1.2f)),
        ("royal pardon", skill => skill.Motion(0.3f, "bow down").Sound(0, "crown").Rays(0, 1.6f, Color.Rgb(0xFFD36B)).Strike(1, 0.9f, "shine", "heal", 1.2f)
            .Hit(2, 1.3f).Sound(1.3f, "oh").Next(1.6f).End(1.9f)),
        ("spring glove", skill => skill.Motion(0, "volley").Loop(0, 0.3f, "winch loop")
            .Show(1, 0.35f, 0.4f, effect =>
            effect.Toy(Way, "spring glove", 1.1f,
            new(Curve.Flat((0, 0.4f), (0.1f, 3.4f), (0.2f, 3.4f), (0.4f, 0.2f)), Size: Curve.Steps((0, 1), (0.4f, 0))), Ahead))
            .Sound(0.35f, "boing").Strike(1, 0.45f, "hit", "punch 4", 1.2f).Shake(0.45f, "heavy").Next(0.75f).End(0.95f)),
        ("forty turns", skill => skill.Loop(0, 0.8f, "gear loop").Tint(0.2f, 0.9f, Color.Rgb(0xFF9A6B)).Move(0, Tremble(0.8f))
            .Pace(0, 0.8f, Curve.Flat((0, 1), (1, 4))).Dart(1, 0.7f).Strike(1, 0.8f, "hit", "combo 1").Dart(2, 0.85f).Strike(2, 0.95f, "hit", "combo 2")
            .Dart(3, 1).Strike(3, 1.1f, "hit", "combo 3")
            .Dart(4, 1.15f).Strike(4, 1.25f, "hit", "combo 4").Dart(5, 1.3f).Strike(5, 1.4f, "burst", "combo 5").Shake(1.4f, "heavy").Motion(1.5f, "dizzy")
            .Next(1.8f).Sound(1.9f, "motor stop").End(2.1f)),
        ("handbag shot", skill => skill.Motion(0, "volley").Sound(0, "zipper").Show(1, 0.35f, 0.3f, effect => effect.Particles(Hero, "muzzle", 1.5f))
            .Sound(0.35f, "gun 3").Move(0.35f, Recoil)
            .Throw(1, 0.35f, 0.55f, "candy", 0.8f, Facing, 0.2f, 1).Strike(1, 0.55f, "sparks", "hit soft").Next(0.85f).Sound(1, "munch").End(1.2f)),
        ("i packed a bigger one", skill => skill.Motion(0, "volley").Sound(0, "reload").Sound(0.35f, "gun 5").Throw(1, 0.35f, 0.5f, "cannonball", 0.7f, default)
            .Move(0.35f, Recoil)
            .Strike(1, 0.5f, "explosion", "explosion 1", 0.5f).Motion(0.65f, "volley").Sound(0.75f, "cannon").Throw(2, 0.75f, 0.9f, "cannonball", 1.4f, default)
            .Strike(2, 0.9f, "explosion", "explosion 2", 0.7f)
            .Sound(1.1f, "question").Show(3, 1.3f, 0.42f, effect => effect.Toy(TargetSide, "cannonball", 5.5f, Moves.Drop(0.42f, 9, 0.4f)))
            .Strike(3, 1.7f, "explosion", "explosion 4", 1).Shake(1.7f, "giant").Next(2.2f).End(2.5f)),
    ];

    /// <summary>
    /// A Slash starts 0.03 to 0.05 s before its Strike, so that it is opening when the blow lands.
    /// A Dissolve has to cover the blows struck from hiding: in "one of us is real" it starts at
    /// 0.1 and lasts 1.6 s, so its shares 0.15 and 0.85 are 0.34 and 1.46, and the strikes at 0.7,
    /// 0.9 and 1.3 lie between. The falls of "the borrowed moon" follow one another: 0.2 + 0.7
    /// gives the first blow at 0.9, then 0.3 more each time gives 1.2 and 1.5. Moving one means
    /// moving all that follow.
    /// </summary>
    private static (string Name, Action<SkillMaker> Write)[] LanternCrew =>
    [
        ("come aboard", skill => skill.Motion(0, "throw").Sound(0, "rope stretch").Throw(1, 0.2f, 0.4f, "hook", 0.9f, Ahead).Sound(0.4f, "hook catch")
            .Motion(0.45f, "swing").Slash(1, 0.62f, 1).Strike(1, 0.65f, "hit", "sword")
            .Sound(0.85f, "boing").Next(0.95f).End(1.2f)),
        ("night boarding", skill => skill.Sound(0, "wave")
            .Show(1, 0.2f, 1.8f, effect =>
            effect.Toy(Middle, "sailing ship", 1.1f,
            new(X: Curve.Flat((0, -6), (0.7f, -0.3f), (1.2f, 0.3f), (1.8f, 6)), Turn: Curve.Smooth((0, -3), (0.5f, 3), (1, -3), (1.5f, 3))), new(0, 90, 0),
            new(0, -0.9f)))
            .Leap(0.5f, 1.4f, "swing").Slash(1, 1.15f, 1.4f).Strike(1, 1.2f, "hit", "crit", 1.1f).Shake(1.2f, "great").Next(1.7f).Sound(1.9f, "splash").End(2)),
        ("poke poke poke", skill => skill.Lunge(1).Thrust(1, 0.3f, -0.4f).Strike(1, 0.32f, "splash", "javelin hit", 0.6f).Thrust(2, 0.4f, 0)
            .Strike(2, 0.43f, "splash", "javelin hit", 0.6f).Thrust(3, 0.52f, 0.4f)
            .Strike(3, 0.55f, "splash", "javelin hit", 0.8f).Next(0.8f).Sound(0.95f, "water drop").End(1)),
        ("high tide", skill => skill.Motion(0, "cast").Loop(0, 1, "stream loop").Sound(0.7f, "wave")
            .Show(1, 0.6f, 0.9f, effect =>
            effect.Toy(TargetRow, "wave", 1.7f,
            new(Y: Curve.Flat((0, -2.4f), (0.6f, 0), (0.9f, 0.8f)), Size: Curve.Flat((0, 0.5f), (0.4f, 1), (0.75f, 1), (0.9f, 0))), new(0, 120, 0)))
            .Show(1, 0.7f, 1, effect => effect.Particles(MiddleAhead, "splash", 1.2f))
            .Strike(1, 1.2f, "splash", "splash", 1.1f).Tint(1.2f, 0.6f, Color.Rgb(0x8FD8FF), 1).Shake(1.2f, "heavy").Next(1.7f).End(2)),
        ("behind you", skill => skill.Dissolve(0, 1.1f, Curve.Linear((0, 0), (0.25f, 1), (0.8f, 1), (1, 0))).Sound(0, "vanish").Sound(0.35f, "teleport")
            .Show(1, 0.3f, 0.5f, effect => effect.Particles(Target, "smoke", 0.8f))
            .Show(1, 0.45f, 0.35f, effect => effect.Picture(Target, "effect/slash-claws", 1.1f, Swipe)).Strike(1, 0.55f, "hit", "knife hit").Next(0.8f)
            .End(1.1f)),
        ("one of us is real", skill => skill.Sound(0, "cards fly").Show(1, 0, 0.6f, effect => effect.Particles(Hero, "smoke", 1.1f))
            .Dissolve(0.1f, 1.6f, Curve.Linear((0, 0), (0.15f, 1), (0.85f, 1), (1, 0)))
            .Slash(1, 0.66f, 0.8f).Strike(1, 0.7f, "smoke", "pop 1", 0.7f).Slash(2, 0.86f, 0.9f).Strike(2, 0.9f, "smoke", "pop 2", 0.8f).Slash(3, 1.25f, 1.3f)
            .Strike(3, 1.3f, "burst", "crit").Shake(1.3f, "heavy")
            .Next(1.6f).End(1.8f)),
        ("boo", skill => skill.Motion(0, "sneak").Move(0, Jack).Tint(0.35f, 0.4f, Color.Rgb(0xFF9A3C)).Strike(1, 0.35f, "wave", "roar").Shake(0.35f, "light")
            .Next(0.7f).Sound(0.85f, "giggle").End(0.95f)),
        ("night light", skill => skill.Sound(0, "owl").Motion(0.5f, "cheer").Sound(0.6f, "switch on")
            .Show(1, 0.6f, 1, effect =>
            effect.Picture(OwnSide, "effect/glow", 5,
            new(Size: Curve.Flat((0, 0.1f), (0.4f, 1), (1, 1.1f)), Opacity: Curve.Linear((0, 0.8f), (0.6f, 0.6f), (1, 0))), Color.Rgb(0xFFD36B)))
            .Strike(1, 1, "shine", "shield up", 1.2f).Next(1.4f).End(1.7f)),
        ("i saw that", skill => skill.Motion(0, "cast").Sound(0.3f, "magic")
            .Show(1, 0.3f, 0.7f, effect => effect.Picture(Hero, "effect/bubble", 0.9f, Moves.Pop(0.7f), null, shift: new(0.4f, 0.6f))).Sound(0.55f, "tap 3")
            .Strike(1, 0.65f, "magic", "hit hard").Next(0.9f).End(1.1f)),
        ("i see pillows", skill => skill.Motion(0, "cast").Sound(0.2f, "wheel tick").Sound(0.6f, "wheel tick")
            .Show(1, 0, 0.9f, effect =>
            effect.Toy(Middle, "clock", 1.3f,
            new(X: Curve.Smooth((0, -1.6f), (0.3f, 1.6f), (0.6f, -1.6f), (0.9f, 1.6f)), Size: Moves.Pop(0.9f).Size,
                Turn: Curve.Smooth((0, 20), (0.3f, -20), (0.6f, 20), (0.9f, -20))), Facing))
            .Strike(1, 0.9f, "sleep", "snore", 1.2f).Tint(0.9f, 0.5f, Color.Rgb(0xA98BE0), 1).Strike(2, 1.3f, "stars", "buff", 0.8f).Next(1.6f).End(1.8f)),
        ("catch", skill => skill.Motion(0, "throw").Loop(0.3f, 0.6f, "fuse loop").Throw(1, 0.3f, 0.95f, "bomb", 0.8f, Facing, 1.8f, 1).Sound(0.65f, "catch")
            .Strike(1, 0.95f, "explosion", "explosion 2", 0.7f).Shake(0.95f, "heavy")
            .Next(1.15f).End(1.4f)),
        ("my lovely beard", skill => skill.Sound(0, "sizzle").Show(1, 0, 1.1f, effect => effect.Particles(Hero, "fire", 1.2f)).Motion(0.3f, "flee")
            .Sound(0.4f, "rocket start").Lunge(1.8f).Strike(1, 1.1f, "explosion", "explosion 3", 0.6f)
            .Shake(1.1f, "great").Hit(2, 1.4f).Sound(1.4f, "sizzle").Next(1.7f).End(1.9f)),
        ("rib solo", skill => skill.Motion(0, "sway").Note(1, 0.05f, 0x6FD8FF).Strike(1, 0.2f, "notes", "bounce 1", 0.5f).Note(2, 0.17f, 0xFFE97A)
            .Strike(2, 0.32f, "notes", "bounce 2", 0.5f)
            .Note(3, 0.29f, 0xFFAFC0).Strike(3, 0.44f, "notes", "bounce 3", 0.5f).Note(4, 0.45f, 0xA9DDB5).Strike(4, 0.6f, "notes", "bounce 4", 0.5f)
            .Next(0.85f).Sound(0.95f, "bicycle bell").End(1)),
        ("falling apart", skill => skill.Rays(0, 1.2f, Color.Rgb(0xC98BFF)).Sound(0, "crowd cheer").Motion(0, "dance")
            .Strike(1, 0.8f, "notes", "collapse", 1.2f).Show(1, 0.8f, 0.8f, effect => effect.Particles(Hero, "pieces", 1.1f))
            .Shake(0.8f, "heavy").Hit(2, 1.4f).Sound(1.4f, "snap").Motion(1.5f, "bow down").Next(1.7f).End(2)),
        ("moonbeam", skill => skill.Motion(0, "cast").Sound(0.7f, "laser")
            .Show(1, 0.68f, 0.5f, effect => effect.Beam(Color.Rgb(0xBFD8FF), 0.5f)
            .Picture(Target, "effect/beam-end", 1.1f, Moves.Pop(0.5f), Color.Rgb(0xBFD8FF)))
            .Strike(1, 0.8f, "shine", "hit soft").Tint(0.8f, 0.5f, Color.Rgb(0xBFD8FF), 1).Next(1).End(1.2f)),
        ("the borrowed moon", skill => skill.Motion(0, "bless").Sound(0, "black hole")
            .Show(1, 0.2f, 0.72f, effect => effect.Toy(Target, "moon", 1.7f, Moves.Drop(0.72f, 7, 0.7f), Facing)).Strike(1, 0.9f, "wave", "trampoline")
            .Shake(0.9f, "heavy")
            .Show(2, 0.9f, 0.32f, effect => effect.Toy(Target, "moon", 1.7f, Moves.Drop(0.32f, 3.5f, 0.3f), Facing)).Strike(2, 1.2f, "wave", "trampoline")
            .Shake(1.2f, "heavy")
            .Show(3, 1.2f, 0.32f, effect => effect.Toy(Target, "moon", 1.7f, Moves.Drop(0.32f, 3.5f, 0.3f), Facing))
            .Strike(3, 1.5f, "burst", "trampoline", 1.2f).Shake(1.5f, "great").Next(2).Sound(2, "snap").End(2.2f)),
    ];

    /// <summary>
    /// "nobody looks down" slows the fight at 0.9 and gives the pace back at 1.25 with "slow#1";
    /// without that event the fight stays slow. Its blow at 1.1 comes while Tiny still holds the
    /// card small. In "toadstool lift" the mushroom is shown from 0.4 for 0.35 s, so it vanishes at
    /// 0.75, exactly when the Strike lands. "shh" drops its arrow from 1.3 for 0.2 s to meet the
    /// blow at 1.5, with a pose of its own, tipped by 90 degrees about x. Negative sizes in "two
    /// for one" and "may i have this dance" bring the second Slash from the other side.
    /// </summary>
    private static (string Name, Action<SkillMaker> Write)[] BrambleCourt =>
    [
        ("toadstool lift", skill => skill.Motion(0, "pound").Sound(0, "dig").Sound(0.5f, "sprout")
            .Show(1, 0.4f, 0.35f, effect => effect.Toy(Target, "mushroom", 1.3f, new(Size: Curve.Flat((0, 0), (0.25f, 1.1f), (0.34f, 1), (0.35f, 0))), Facing,
                new(0, -1.1f)))
            .Strike(1, 0.75f, "dust", "land", 1.1f).Shake(0.75f, "light").Next(0.95f).End(1.15f)),
        ("no way out", skill => skill.Motion(0, "cast").Sound(0.6f, "leaves").Sound(1, "question")
            .Show(1, 0.6f, 1.2f, effect => effect.Toy(Target, "hedge", 0.8f, Moves.Pop(1.2f), Facing, new(0, -0.95f))
            .Particles(Target, "leaves", 0.8f, delay: 0.3f))
            .Strike(1, 1.5f, "leaves", "hit soft").Shake(1.5f, "light").Next(1.8f).End(2.1f)),
        ("two for one", skill => skill.Lunge(0.95f).Slash(1, 0.28f, 0.9f).Strike(1, 0.3f, "hit", "knife pull", 0.8f).Slash(2, 0.4f, -0.9f)
            .Strike(2, 0.42f, "sparks", "coin").Next(0.75f).End(0.95f)),
        ("finders keepers", skill => skill.Leap(0, 1.5f, "swing", 0.5f).Sound(0.1f, "step grass")
            .Show(1, 0.4f, 0.5f, effect => effect.Toy(Target, "question mark", 0.8f, Moves.Pop(0.5f), Facing, new(0, 0.9f)))
            .Slash(1, 0.86f, 1.3f).Strike(1, 0.9f, "burst", "crit").Shake(0.9f, "heavy").Sound(1.2f, "coins pour").Next(1.6f).End(1.9f)),
        ("slow branch", skill => skill.Sound(0, "creak").Sound(0.5f, "snore").Lunge(1.4f).Strike(1, 0.5f, "leaves", "wood break", 1.1f).Shake(0.5f, "great")
            .Next(1).Sound(1.1f, "effort").End(1.4f)),
        ("now i am angry", skill => skill.Loop(0, 0.6f, "boil loop").Tint(0.1f, 1.2f, Color.Rgb(0xE0402F)).Move(0, Tremble(0.6f)).Motion(0.6f, "stomp")
            .Show(1, 1.05f, 0.8f, effect => effect.Picture(
                Target, "effect/crack-2", 1.5f, new(Size: Curve.Flat((0, 0.4f), (0.1f, 1)), Opacity: Curve.Linear((0, 1), (0.5f, 1), (0.8f, 0)))))
            .Strike(1, 1.1f, "dust", "giant step", 1.2f).Sound(1.15f, "stone break").Shake(1.1f, "giant").Hit(2, 1.5f).Sound(1.5f, "tree bloom")
            .Show(2, 1.5f, 0.5f, effect => effect.Toy(Hero, "tulip", 0.7f, Moves.Pop(0.5f), Facing, new(0, 0.75f))).Next(1.8f).End(2)),
        ("careful hug", skill => skill.Lunge(1.05f).Sound(0, "hello").Strike(1, 0.34f, "hearts", "jelly 3").Next(0.85f).End(1.05f)),
        ("may i have this dance", skill => skill.Leap(0, 1.9f, "twirl", 0.2f).Sound(0.5f, "whoosh 3").Slash(1, 0.86f, 1.5f).Strike(1, 0.9f, "hit", "sword")
            .Shake(0.9f, "light").Slash(2, 1.36f, -1.5f).Strike(2, 1.4f, "burst", "sword")
            .Shake(1.4f, "heavy").Next(1.8f).End(2.1f)),
        ("bouncy acorn", skill => skill.Motion(0, "draw bow").Sound(0, "sling draw").Throw(1, 0.35f, 0.5f, "small rock", 0.5f, Facing, 0.1f, 2)
            .Sound(0.35f, "sling").Strike(1, 0.5f, "chips", "ricochet")
            .Strike(2, 0.65f, "chips", "bounce 4").Next(0.8f).End(1)),
        ("nobody looks down", skill => skill.Sound(0, "shrink").Move(0, Tiny).Sound(0.3f, "mouse")
            .Show(1, 0.3f, 0.7f, effect => effect.Toy(Target, "magnifying glass", 0.7f, Moves.Pop(0.7f), Facing, new(0.5f, 0.6f)))
            .Slow(0.9f, 0.15f, 0.35f).Strike(1, 1.1f, "burst", "knock out", 1.3f).Shake(1.1f, "great").Event(1.25f, "OnLuaCallback", "slow#1")
            .Sound(1.6f, "fall").Next(1.8f).End(2.1f)),
        ("just a sip", skill => skill.Motion(0, "throw").Sound(0.3f, "jelly 1").Send(1, 0.3f, 0.65f, "effect/drop", 0.7f, Color.Rgb(0x8BE36A))
            .Strike(1, 0.65f, "splash", "slurp", 1, Color.Rgb(0x8BE36A))
            .Tint(0.65f, 0.6f, Color.Rgb(0x8BE36A), 1).Next(0.85f).Sound(1, "burp").End(1.1f)),
        ("soup for everyone", skill => skill.Loop(0, 1, "boil loop").Motion(0.2f, "cast")
            .Show(1, 0, 1.4f, effect => effect.Particles(Middle, "bubbles", 2.4f, Color.Rgb(0x8BE36A)))
            .Show(1, 0.6f, 0.5f, effect => effect.Toy(Target, "bucket", 1.4f, Moves.Pop(0.5f), Facing))
            .Strike(1, 1, "bubbles", "gulp", 1, Color.Rgb(0x8BE36A)).Strike(2, 1.4f, "heal", "slurp").Next(1.8f).End(2)),
        ("loud twig", skill => skill.Sound(0, "snap").Motion(0.1f, "draw bow").Sound(0.1f, "bow draw").Motion(0.5f, "let fly").Sound(0.5f, "arrow")
            .Throw(1, 0.5f, 0.7f, "arrow", 1, Ahead).Strike(1, 0.7f, "sparks", "arrow hit").Next(0.9f).End(1.1f)),
        ("shh", skill => skill.Loop(0, 1.4f, "cricket loop").Motion(0.1f, "draw bow").Motion(0.5f, "let fly").Sound(0.5f, "bow")
            .Show(1, 1.3f, 0.6f, effect => effect.Toy(Target, "arrow", 1, Moves.Drop(0.6f, 7, 0.2f), new(90, 0, 0), new(0, 0.2f)))
            .Strike(1, 1.5f, "hit", "arrow hit").Shake(1.5f, "light").Next(1.9f).End(2.1f)),
        ("a spoon of honey", skill => skill.Motion(0, "wave").Show(1, 0.25f, 0.5f, effect => effect.Beam(Color.Rgb(0xFFB53A), 0.5f))
            .Strike(1, 0.6f, "shine", "foam", 1.1f).Tint(0.6f, 0.5f, Color.Rgb(0xFFC53A), 1).Next(0.85f).End(1.1f)),
        ("ask the bees", skill => skill.Motion(0, "point").Sound(0, "whistle").Loop(0.3f, 1.5f, "bee loop")
            .Show(1, 0.3f, 1.5f, effect => effect.Bees()).Strike(1, 0.9f, "sparks", "spikes", 0.8f).Strike(2, 1.3f, "sparks", "spikes", 0.8f)
            .Strike(3, 1.8f, "heal", "coin").Show(3, 1.6f, 0.4f, effect => effect.Toy(Target, "honey", 0.6f, Moves.Pop(0.4f), Facing, new(0, 0.3f))).Next(2)
            .End(2.2f)),
    ];
}
