/*
 * Builds the timeline of a level piece by piece. The constructor sets up scenery, player and hero,
 * each call of Foe appends one opponent with his entrance, his blow and the hero's answer, and
 * Finish adds the hero's moves, the closing checks and the camera. The field time is the common
 * cursor: it marks where the last piece ended and the next begins. Teaches works on the Foe after
 * it, and Finish must come last, as it turns the collected moves into a clip.
 */
using LimbFight;

namespace Content.LimbsGame;

/// <summary>Makes the film of a level: somebody comes, time stands still, somebody falls, and then the next one.</summary>
public sealed class Film
{
    /// <summary>
    /// Contact is the share of the blow after which it touches: 0.8 of the half second in Wait.
    /// </summary>
    private const float Wait = 0.5f, Contact = 0.8f, Enter = 0.7f, Pause = 0.25f, Recover = 0.6f, End = 1.1f, Turn = 0.35f;
    /// <summary>
    /// Depth lets fist and body overlap a little at the moment of touch, so that they do not merely
    /// graze.
    /// </summary>
    private const float BodyRadius = 0.38f, HeadRadius = 0.46f, FistRadius = 0.2f, Depth = 0.06f;

    /// <summary>What a blow can land on, as high above somebody's feet.</summary>
    private static readonly (float Height, float Radius)[] Trunk = [(1.96f, HeadRadius), (1.39f, BodyRadius), (1.09f, BodyRadius)];

    /// <summary>
    /// The order is that of the limbs in Stance and Effector, and the same index is used for all
    /// three. Actor cuts the last word off to get the name of the limb.
    /// </summary>
    private static readonly string[] Goals = ["left hand goal", "right hand goal", "left foot goal", "right foot goal"];
    private static readonly Vector3 Eye = new(0, 0.35f, -11.4f), Aim = new(0, -0.05f, 0);

    private readonly Place root;
    private readonly Timeline timeline = new() { Name = "Film" };
    private readonly TimelinePlayer director;
    private readonly CharacterTrack acts = new() { Name = "Hero" };
    private readonly Place hero;
    private readonly Character fighter;
    /// <summary>
    /// The hero's stances by time, in rising order; Finish makes one clip of them.
    /// </summary>
    private readonly List<(float Time, Stance Stance)> moves = [];
    /// <summary>
    /// How the hero stands at the end of what is built so far. The next foe aims at this.
    /// </summary>
    private Stance stance;
    private float time;
    private int count;
    /// <summary>
    /// Holds for one foe only; Foe clears it.
    /// </summary>
    private bool lesson;
    private EventName? last;

    /// <param name="limbs">What the hero can strike with.</param>
    public Film(Place root, string set, Stance stance, params Effector[] limbs)
    {
        this.root = root;
        this.stance = stance;
        var scenery = root.Group("Set");
        root.Group("Floor").Box(new(60, 2, 60), new(0, -1, 0));
        director = root.Part<TimelinePlayer>(player =>
        {
            // Must not play on its own, since the tracks are added only after this.
            player.PlaysOnCreate = false;
            player.Timeline = timeline;
            player.AtEnd = TimelineEnd.Hold;
        });
        root.With<LevelController>(level =>
        {
            level.environmentPrefab = root.Art<SceneObject>("grounds/" + set);
            level.environmentRoot = scenery.Object;
            level.director = director;
        });
        (hero, fighter) = Actor("Hero", "rubber fighter", stance, CharacterCamp.Player, limbs, limbs);
        fighter.Object.Add<PlayerController>();
        director.Bind(acts, fighter);
        // A key at zero, so that the clip has a stance from its beginning on.
        moves.Add((0, stance));
    }

    /// <summary>Somebody comes from the right, and is waited for.</summary>
    /// <param name="strike">With what he strikes; the first one goes for the hero's head.</param>
    /// <param name="seconds">What the player has.</param>
    /// <param name="isLeft">Everything the other way round.</param>
    /// <param name="now">How the hero waits for him, as if he came from the right.</param>
    public Film Foe(Stance comes, Effector[] strike, float seconds = 5.4f, bool isLeft = false, string toy = "rubber rogue", Stance? now = null)
    {
        // Only the foe's stance, his limbs and the hero's stance are turned round here; the side
        // he enters from follows below.
        if (isLeft)
        {
            comes = comes.Mirrored;
            strike = [.. strike.Select(Stance.Flip)];
            now = now?.Mirrored;
        }

        if (now is not null)
        {
            // Repeats the old stance first, or the hero would drift towards the new one all the
            // way from his last key. After a first foe, which ends at 1.45, he holds until 1.70
            // and has turned by 2.05. Before the first foe there is nothing to hold.
            if (time > 0) moves.Add((time + Pause, stance));
            moves.Add((time + Pause + (time > 0 ? Turn : 0), stance = now));
        }

        // The moment when the foe has arrived and the hero's waiting begins: 0.95 for the first
        // one.
        var wait = time + Pause + Enter;
        var side = isLeft ? -1 : 1;
        var (place, foe) = Actor($"Foe {++count}", toy, comes, CharacterCamp.Enemy, strike, [Effector.Body]);
        // He slides in from his side, and whoever is to stand above 0.5 also comes down from
        // higher up.
        var start = comes.Moved(side * 2.6f, comes.Place.Y > 0.5f ? 3.4f : 0);
        // His first limb arrives when most of the waiting is over.
        var limb = (int)strike[0] - (int)Effector.LeftHand;
        // The first entry of strike must be a hand or a foot, as it is used as an index from 0 to
        // 3.
        var from = comes[limb];
        // Aims beyond the touch, so that the limb is there after Contact and not only at the end:
        // if the touch is 2 away, the blow ends at 2.5 and passes 2 at 0.4 of its 0.5 seconds.
        var end = Vector3.Lerp(from, FirstTouch(from, stance), 1 / Contact);
        var track = new AnimationTrack { Name = $"Foe {count} moves" };
        // He keeps still out at the side until his entrance, since the clip runs from the start of
        // the film. During the blow the body leans a little towards the hero.
        track.Add(new AnimationAsset(Motion($"Foe {count}",
            [(0, start), (wait - Enter, start), (wait, comes), (wait + Wait, Strike(comes.Moved(-side * 0.12f, 0), limb, end))])), 0, wait + Wait);
        timeline.Tracks.Add(track);
        director.Bind(track, place.Object);
        // The clip below looks the foe up by this very name, so both must be put together alike.
        director.SetReference(foe.Object.Name + count, foe);
        // The logarithm suits a motion that slows down towards its end: 1 - e^(-speed * seconds /
        // Wait) is Contact after the given seconds. For 5.4 seconds the speed is about 0.149.
        // Fewer seconds give a faster blow, and zero is not allowed.
        acts.Add(new WaitForInputClip { speed = Wait * -MathF.Log(1 - Contact) / seconds, target = new(foe.Object.Name + count) }, wait, Wait);
        acts.Add(new IKRecoverClip(), wait + Wait + 0.1f, Recover);
        if (lesson)
        {
            Say(EventName.ShowTutorial, wait);
            Say(EventName.HideTutorial, wait + Wait);
        }

        // The recovery is not counted, so it overlaps with the pause before the next foe.
        time = wait + Wait;
        lesson = false;
        return this;
    }

    /// <summary>What stands on the screen until somebody has fallen.</summary>
    public Film Teaches()
    {
        // To be called before the Foe that it is meant for.
        lesson = true;
        return this;
    }

    /// <summary>What the film says when all is over.</summary>
    public Film Ends(EventName with)
    {
        last = with;
        return this;
    }

    /// <summary>
    /// To be called once and after all foes. With a single foe the check comes at 2.55, the last
    /// word at 3.05, and the tracks run until 3.55.
    /// </summary>
    public void Finish()
    {
        time += End;
        // Holds the last stance up to the end.
        moves.Add((time, stance));
        acts.Add(new CheckCompletedClip(), time, 0.1f);
        if (last is { } word) Say(word, time + 0.5f);
        timeline.Tracks.Add(acts);
        var track = new AnimationTrack { Name = "Hero moves" };
        track.Add(new AnimationAsset(Motion("Hero", moves)), 0, time + 1);
        timeline.Tracks.Add(track);
        director.Bind(track, hero.Object);

        // A fixed point and not the hero, so the camera stays where it is while he moves.
        var middle = root.Group("Middle").At(0, 2.4f, 0);
        var camera = new CameraTrack { Name = "Camera Track" };
        camera.Add(new CameraFollowClip { target = new("Middle"), positionOffset = Eye, lookAtOffset = Aim }, 0, time + 1);
        timeline.Tracks.Add(camera);
        director.SetReference("Middle", middle.Object.Transform);
    }

    private void Say(EventName word, float at) => acts.Add(new DispatchEventClip { evtName = word }, at, 0.05f);

    /// <summary>Where a fist on its way to somebody's head touches him: his belly may be nearer.</summary>
    private static Vector3 FirstTouch(Vector3 from, Stance struck)
    {
        // The direction from feet to head of somebody who is turned and leaning, so that the
        // heights in Trunk follow his body.
        var up = Vector3.Transform(Vector3.UnitY, Rotation.FromEuler(0, struck.Yaw, struck.Roll));
        var way = Vector3.Normalize(struck.Place + up * Trunk[0].Height - from);
        return from + way * Trunk.Min(part =>
        {
            // Meets the line of the blow with a ball. along is the way to the point nearest its
            // middle, aside the squared distance there, and the root leads back to the surface. A
            // head 2 away is touched at 2 - 0.6 = 1.4. Balls that are missed give the largest
            // number and drop out of the minimum; the head is always hit, because the line goes
            // through its middle.
            var middle = struck.Place + up * part.Height - from;
            var reach = part.Radius + FistRadius - Depth;
            var along = Vector3.Dot(middle, way);
            var aside = middle.LengthSquared() - along * along;
            return aside < reach * reach ? along - MathF.Sqrt(reach * reach - aside) : float.MaxValue;
        });
    }

    private static Stance Strike(Stance stance, int limb, Vector3 place) => limb switch
    {
        0 => stance with { LeftHand = place },
        1 => stance with { RightHand = place },
        2 => stance with { LeftFoot = place },
        _ => stance with { RightFoot = place },
    };

    /// <summary>Hands and feet are led beside the toy: it may turn as it likes.</summary>
    private static Clip Motion(string name, List<(float Time, Stance Stance)> keys)
    {
        // A little longer than its last key, so that this key still lies within the clip.
        var clip = new Clip(name, keys[^1].Time + 0.01f);
        Add("", "Position", stance => stance.Place);
        Add("toy", "Turn", stance => new(0, stance.Yaw, stance.Roll));
        for (var i = 0; i < Goals.Length; i++)
        {
            var limb = i;
            // The goals hang below the same group that Position moves, so the place has to be
            // taken off, or it would count twice.
            Add(Goals[i], "Position", stance => stance[limb] - stance.Place);
        }

        return clip;

        // One straight-line curve for each of the three axes, through the same times.
        void Add(string path, string field, Func<Stance, Vector3> value) =>
            clip.Add(path, field, [.. Enumerable.Range(0, 3).Select(axis => Curve.Linear([.. keys.Select(key => (key.Time, value(key.Stance)[axis]))]))]);
    }

    /// <summary>
    /// Puts a toy on the stage with goals, limbs and colliders, and returns its group, which the
    /// moves are bound to, and its character. strikes are the limbs that can hit, known those that
    /// the controller may lead.
    /// </summary>
    private (Place Place, Character Who) Actor(string name, string toy, Stance stance, CharacterCamp camp, Effector[] strikes, Effector[] known)
    {
        var place = root.Group(name).At(stance.Place.X, stance.Place.Y, stance.Place.Z);
        var body = place.Put("close/" + toy).Named("toy").Turned(stance.Yaw, 0, stance.Roll).Feels(camp == CharacterCamp.Player ? Mood.Surprised : Mood.Grim);
        // Beside the toy in the group and not below it, so that its turning does not carry them
        // along.
        var goals = Goals
            .Select((goal, i) => place.Group(goal)
            .At(stance[i].X - stance.Place.X, stance[i].Y - stance.Place.Y, stance[i].Z - stance.Place.Z).Object.Transform).ToList();
        body.With<RubberBody>(rubber => rubber.Goals = goals);
        body.With<IKController>(limbs => limbs.avaiableIKList = [.. known]);
        var who = body.Part<Character>(one =>
        {
            one.camp = camp;
            one.forcedTime = camp == CharacterCamp.Player ? 0.07f : 0.4f;
            one.renderers = [.. body.Object.GetAllBelow<MeshRenderer>(true)];
        });

        // The two balls of the body lie 0.3 apart, like the two lower entries of Trunk, and share
        // its radii. FirstTouch reckons with Trunk alone, so the two must be changed together.
        var shapes = new List<Collider> { Ball("body", BodyRadius, 0.15f), Ball("body", BodyRadius, 0.45f), Ball("head", HeadRadius, 0.42f) };
        for (var i = 0; i < Goals.Length; i++)
        {
            // Leaves out the five characters of " goal": "left hand goal" becomes "left hand".
            var part = Goals[i][..^5];
            var strikesWithIt = strikes.Contains(Effector.LeftHand + i);
            // A hand that the player cannot draw away must not be what the blow lands on.
            if (strikesWithIt || camp == CharacterCamp.Enemy) shapes.Add(Ball(part, FistRadius, 0));
            // Only limbs that strike get a HitBox; the others of a foe can merely be hit.
            if (strikesWithIt) body.Object.Transform.FindDeep(part)!.Object.Add<HitBox>();
        }

        body.With<CharacterColliderController>(hits => hits.colliderList = shapes);
        return (place, who);

        // The colliders are made switched off and are only listed for the controller. A part may
        // get several, as the body does.
        Collider Ball(string part, float radius, float height)
        {
            var shape = body.Object.Transform.FindDeep(part)!.Object.Add<SphereCollider>();
            shape.Radius = radius;
            shape.Offset = new(0, height, 0);
            shape.IsTrigger = true;
            shape.Enabled = false;
            return shape;
        }
    }
}
