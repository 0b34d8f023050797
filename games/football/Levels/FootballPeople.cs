/*
 * Builds the templates for footballer, keeper and spectators, and the bubbles over their heads. A
 * player goes through three steps: Life makes his animation states, Person gives him body, physics
 * and Player, and Dress adds the ring at his feet and the looks of both teams. Dress reads the
 * model from the Player, so Person must come first. The strings in the animation controllers are
 * names that states, conditions and parameters share, and must agree letter by letter.
 */
using ZodeRivizaze;

namespace Content.FootballGame;

/// <summary>Those who play, and those who watch.</summary>
internal static class FootballPeople
{
    private const float Size = 0.8f, KickMoment = 0.2f;

    /// <summary>
    /// Looks of one team and the other; Dress makes one hidden figure per name, in this order.
    /// </summary>
    private static readonly string[] Ours = ["footballer", "winger", "striker", "defender"],
        Theirs = ["rival defender", "rival", "rival striker", "rival winger"];

    private static readonly string[] Fans = ["coach", "runner", "linesman", "girl", "chef", "boy", "grandmother", "punk", "pilot", "farmer"];

    public static SceneObject Footballer(Place people)
    {
        var shelf = people.Group("Shirts").Hidden();
        // The last three clips are for a low ball, a high ball and a lost game; a footballer
        // gathers both kinds of ball alike.
        var man = Person(people.Group("Footballer").Hidden(), Life(people, "idle", "gather", "gather", "sad"));
        man.With<InFieldPlayerFSM>();
        return Dress(man, shelf, Ours, Theirs).With<FootballPlayerSkin>(skin => skin.Watching = [people.MotionOf("wave"), people.MotionOf("keep goal")]).Object;
    }

    public static SceneObject Keeper(Place people)
    {
        var shelf = people.Group("Gloves").Hidden();
        // When he is beaten he flies all the same.
        var man = Person(people.Group("Keeper").Hidden(), Life(people, "keep goal", "gather", "save high", "save right"));
        man.With<GoalKeeperFSM>().With<ReciveBallPoint>(hands => hands.holdBallPoint = man.Group("Hands").At(0, 0.75f, 0.42f).Object.Transform);
        return Dress(man, shelf, ["goalkeeper"], ["rival goalkeeper"]).Object;
    }

    public static Place Fan(Place templates)
    {
        var life = new AnimatorController { Name = "Fan" };
        // Cheer and Moan each need the switch IsResult and their own trigger, so a trigger alone
        // does not move a fan. Neither state has a transition back to Watch.
        life.Parameters.AddRange([new("IsResult", ParameterKind.Bool), new("Happly", ParameterKind.Trigger), new("Fail", ParameterKind.Trigger)]);
        life.States.AddRange([new("Watch", templates.MotionOf("idle")), new("Cheer", templates.MotionOf("cheer")), new("Moan", templates.MotionOf("sad"))]);
        life.FromAnywhere.AddRange([new("Cheer", new Condition("IsResult"), new Condition("Happly")),
            new("Moan", new Condition("IsResult"), new Condition("Fail"))]);
        // The Animator has to be on the fan before FootballSpectator is set up, which fetches it
        // from there.
        var fan = templates.Group("Fan").With<Animator>(animator => animator.Controller = life);
        var shelf = templates.Group("Fans");
        return fan.With<FootballSpectator>(made => (made.animator, made.Looks) =
            (fan.Object.Get<Animator>()!, [.. Fans.Select(toy => shelf.Put($"toys/{toy}").Sized(Size).Object)]));
    }

    /// <summary>A bubble over somebody's head.</summary>
    public static SceneObject Face(Place templates, string icon, string tone)
    {
        var face = templates.Group("Face");
        var bubble = face.Group("Bubble").At(0, 0.45f, 0).Sized(0.95f).With<Upright>();
        bubble.Flat($"skin/badge/{tone}", 30);
        // Layer 31 and a slight step forward keep the icon in front of its bubble on layer 30.
        bubble.Flat($"skin/icon/{icon}", 31).At(0, 0.02f, -0.01f).Sized(1.2f);
        return face.Object;
    }

    private static Place Person(Place man, AnimatorController life)
    {
        // The capsule spans from 0.055 to 1.505 (0.78 with half of 1.45 to each side), so it does
        // not scrape along the ground.
        man.With<CapsuleCollider>(body =>
        {
            body.Radius = 0.27f;
            body.Height = 1.45f;
            body.Offset = new(0, 0.78f, 0);
            body.Surface = new(0.3f, 0.25f);
        });
        man.With<Body3D>(body =>
        {
            body.Mass = 60;
            // Without gravity, and with turning and height frozen, a player slides upright over
            // the grass and cannot be knocked over; the drag of 8 soon stops a push.
            body.GravityShare = 0;
            body.Drag = 8;
            body.Frozen = Axes.Turn | Axes.MoveY;
        });
        var model = man.Group("Model");
        // Body must be the first child of Model, since Dress takes it as model[0]. AnimatorEvent
        // sits beside the Animator because the kick's clip event calls its OnKeyEvent.
        var body = model.Group("Body").With<Animator>(animator => animator.Controller = life).With<AnimatorEvent>().With<PlayerAnimator>()
            .With<BlobShadow>(spot => spot.Radius = 0.5f);
        return man.With<BodyMovement>()
            .With<Player>(player => (player._playerAnimator, player.Model) = (body.Object.Get<PlayerAnimator>()!, model.Object.Transform));
    }

    private static Place Dress(Place man, Place shelf, string[] ours, string[] theirs)
    {
        // Needs a man who has been through Person: without a Player and its Model this fails at
        // once.
        var model = man.Object.Get<Player>()!.Model!;
        var disc = man.Of(model.Object).Sculpt("Disc", ring => ring.Ring(.36f, .035f).At(y: .02f).Even().Plastic(Toys.Palette.White), 2);
        return man.With<FootballPlayerSkin>(skin =>
        {
            skin.skinnedMeshRenderer = disc.Object.Get<MeshRenderer>()!;
            skin.Body = model[0];
            // Blue cloth first, red second. The renderer given above is the ring at his feet, so
            // that is what the cloth colours.
            skin.clothMaterial = [Cloth(0x2F86F0), Cloth(0xE8473F)];
            skin.Blue = [.. ours.Select(Shirt)];
            skin.Red = [.. theirs.Select(Shirt)];
        });

        SceneObject Shirt(string toy) => shelf.Put($"close/{toy}").Sized(Size).Object;

        Material Cloth(int color)
        {
            // Copied before it is coloured; otherwise both cloths would be one material, and
            // whatever else uses it would change colour too.
            var cloth = (Material)man.Art<Material>("materials/lit").Copy();
            cloth.Color = Color.Rgb(color);
            return cloth;
        }
    }

    /// <param name="watch">While he waits for the ball.</param>
    /// <param name="low">To a ball on the grass.</param>
    /// <param name="high">To one in the air.</param>
    private static AnimatorController Life(Place art, string watch, string low, string high, string lost)
    {
        var life = new AnimatorController { Name = "Footballer" };
        foreach (var number in new[] { "Speed", "IdleState", "RunState", "AttackState", "CelebrateID" }) life.Parameters.Add(new(number, ParameterKind.Number));
        foreach (var trigger in new[] { "Attack", "ResultTrigger" }) life.Parameters.Add(new(trigger, ParameterKind.Trigger));
        // Speed decides between standing and running at 0.1, IdleState between Idle and Watch at
        // 0.5.
        var stands = new Condition("Speed", Test.Below, 0.1f);
        var runs = new Condition("Speed", Test.Above, 0.1f);
        var looks = new Condition("IdleState", Test.Above, 0.5f);
        var waits = new Condition("IdleState", Test.Below, 0.5f);
        Add("Idle", "idle", new("Run", runs), new("Watch", looks));
        Add("Watch", watch, new("Run", runs), new("Idle", waits));
        // Run has no clip of its own: RunState blends between running at 0 and walking at 1.
        life.States.Add(new("Run", null,
            new AnimatorTransition("Idle", stands)) { Blend = [new(art.MotionOf("run"), 0), new(art.MotionOf("walk"), 1)], BlendX = "RunState" });
        // The event is added to a copy, so that other users of the kick clip do not get it. It
        // comes 0.2 into the clip, and the state returns to Idle at the end.
        var kick = (Clip)art.MotionOf("kick").Copy();
        life.States.Add(new("Kick", kick.AddEvent(KickMoment, nameof(AnimatorEvent.OnKeyEvent), 1), AnimatorTransition.AtEnd("Idle")));
        Add("Low", low);
        Add("High", high);
        Add("Knees", "knee slide");
        Add("Cheer", "cheer");
        Add("Lost", lost);
        // The number picks a band, which spares a test for equality: AttackState 0 gives Kick, 0.5
        // High and 1 Low. CelebrateID works likewise with Knees, Cheer and Lost.
        Ways("Attack", "AttackState", ("Kick", -1, 0.25f), ("High", 0.25f, 0.75f), ("Low", 0.75f, 2));
        Ways("ResultTrigger", "CelebrateID", ("Knees", -1, 0.25f), ("Cheer", 0.25f, 0.75f), ("Lost", 0.75f, 2));
        return life;

        void Add(string name, string motion, params AnimatorTransition[] ways) => life.States.Add(new(name, art.MotionOf(motion), ways));

        void Ways(string trigger, string number, params (string To, float From, float Below)[] ways)
        {
            // All three conditions must hold together: the trigger, above From and below Below.
            // With Attack set and AttackState 0.5, only 0.25 to 0.75 fits, so High is entered from
            // whatever state is playing.
            foreach (var (to, from, below) in ways)
                life.FromAnywhere.Add(new(to, new Condition(trigger), new(number, Test.Above, from), new(number, Test.Below, below)) { Seconds = 0.06f });
        }
    }
}
