/*
 * Builds the things of one level along the road behind a cursor, z. To moves the cursor forward,
 * and the placing methods put their things at its present value and return the same instance, so a
 * level is one chain of calls whose order is its layout. Box and Rope only append entries to the
 * lists of LevelData, while the other placing methods create their objects under the course at
 * once. Things placed between two calls of To stand side by side. The private helpers build what
 * several of them share: gate frames, captions, hanging loads, coins and simple hazards.
 */
using CardRun;

namespace Content.CardsGame;

/// <summary>Lays a course out along the road, from near to far. Roads are 7.7 wide, and runners get 3.1 to each side.</summary>
internal sealed class CardCourse(Place course)
{
    private const float BoxSize = 1.45f;

    private readonly LevelData data = course.Part<LevelData>();

    /// <summary>
    /// Distance from the start of the road. It begins at 0, and To alone changes it.
    /// </summary>
    private float z;

    /// <summary>
    /// Gives the cursor as it stands when read, so read it after the last To. "First trick" adds up
    /// 10 + 14 + 13 + 13 + 12, which makes 62.
    /// </summary>
    public float End => z;

    /// <summary>
    /// The argument is a step from the last place, not a place on the road: To(10).To(14) leaves
    /// the cursor at 24.
    /// </summary>
    public CardCourse To(float far)
    {
        z += far;
        return this;
    }

    /// <summary>As many cards as it has ropes open it.</summary>
    public CardCourse Box(int ropes, float x)
    {
        data.ropeBoxDatas.Add(new() { boxType = ropes, Scale = new(BoxSize), Postion = new(x, 0, z) });
        return this;
    }

    /// <summary>From edge to edge: one must open one of them.</summary>
    public CardCourse Shut(int ropes) => Box(ropes, -2.6f).Box(ropes, 0).Box(ropes, 2.6f);

    public CardCourse Rope(RopeA.ColorType color, RopeA.PositonType side)
    {
        // Ropes at the sides share the offset of 1.95 with the gates. Whatever is neither Left nor
        // Right goes to the middle.
        var x = side switch { RopeA.PositonType.Left => -1.95f, RopeA.PositonType.Right => 1.95f, _ => 0 };
        data.ropeADatas.Add(new() { Postion = new(x, 0, z), ColorType = color, PositonType = side });
        return this;
    }

    /// <param name="way">It goes so far to the right, and back.</param>
    public CardCourse Saw(float x, float way = 0)
    {
        var saw = course.Group("Saw").At(x, 0, z).With<Hazard>();
        saw.Put("toys/saw slot").Turned(180);
        var blade = saw.Put("toys/saw disc").At(0, 0.55f, 0).Sized(1.25f);
        // The zone is 1.6 high and raised by half of that, so it stands on the road instead of
        // sinking into it. The other zones here follow the same rule.
        saw.Zone(new(1.5f, 1.6f, 0.5f), new(0, 0.8f, 0));
        saw.With<RotateSawController>(turning => (turning.Blade, turning.Way) = (blade.Object.Transform, way));
        return this;
    }

    public CardCourse Spikes(float x)
    {
        // At 2.5 wide, strips at -2.6, 0 and 2.6 reach from -3.85 to 3.85, which closes the whole
        // road of 7.7. Levels that place three abreast need a Pad before them.
        Bad("toys/spike strip", x, 1.3f, new(2.5f, 0.8f, 0.7f));
        return this;
    }

    public CardCourse Hammer(float x, float begins = 0)
    {
        // The side decides which way the mallet lies. At x = -3.4 it is -1, and the zone moves 1.3
        // inwards, from -3.4 to -0.8. An x of 0 would give neither roll nor shift.
        var side = MathF.Sign(x);
        var arm = course.Group("Hammer").At(x, 0.2f, z);
        arm.Put("toys/mallet").Turned(90, 0, side * 90).Sized(1.5f);
        arm.With<HammerController>(hammer => hammer.Begins = begins).With<Hazard>();
        arm.Zone(new(2.6f, 0.9f, 0.9f), new(-side * 1.3f, 0.5f, 0));
        return this;
    }

    /// <summary>Through one of two. 0 leaves a side open.</summary>
    public CardCourse Gates(int left, int right, bool leftIsRate = false, bool rightIsRate = false)
    {
        var a = Gate(left, -1.95f, leftIsRate);
        var b = Gate(right, 1.95f, rightIsRate);
        // Gates know each other only if both exist. With a 0 on one side Gate returns null, and
        // the remaining gate keeps no partner.
        if (a != null && b != null)
        {
            a.Beside = b;
            b.Beside = a;
        }

        return this;
    }

    public CardCourse Double(float x)
    {
        var gate = Frame(x, "toys/blue gate", "x2", out var caption);
        gate.With<DualShotTrigger>(door => (door.Sign, door.Caption) = (gate.Object.Transform[0], caption));
        return this;
    }

    public CardCourse More(float x, bool isRate = false)
    {
        // Both kinds share shape, caption and trigger. isRate only chooses the name and the
        // controller that gets the caption.
        var more = course.Group(isRate ? "ThrowRate" : "ThrowRange").At(x, 0.9f, z);
        more.Put("toys/card").Turned(160, 10).Sized(1.5f);
        var caption = Words(more.Group("Caption").At(0, 1.85f, -0.3f), 50);
        more.With<SphereCollider>(ball => (ball.Radius, ball.IsTrigger) = (0.8f, true));
        if (isRate) more.With<ThrowRateController>(card => card.Caption = caption);
        else more.With<ThrowRangeController>(card => card.Caption = caption);
        return this;
    }

    public CardCourse Money(float x)
    {
        Coin(course, x, 0.8f, z);
        return this;
    }

    /// <summary>Falls when it is cut.</summary>
    public CardCourse HangingMoney(float x) => Hang(x, load => Coin(load, 0, 0, 0), 0.8f);

    /// <inheritdoc cref="HangingMoney"/>
    public CardCourse HangingBomb(float x) => Hang(x, load =>
    {
        load.Put("toys/bomb").Turned(180).Sized(1.3f);
        // CardWay tells a hanging bomb from hanging money by looking for a Hazard on Load itself,
        // so keep it on this object and not on a child.
        load.With<Hazard>(bomb => bomb.Explodes = true);
        load.With<SphereCollider>(ball =>
        {
            ball.Radius = 0.75f;
            ball.Offset = new(0, 0.6f, 0);
            ball.IsTrigger = true;
        });
    }, 0);

    public CardCourse Pad(float x)
    {
        var pad = course.Put("toys/track trampoline").At(x, 0.05f, z).Sized(0.95f).With<JumpController>();
        pad.Zone(new(3.6f, 1.4f, 1.6f), new(0, 0.6f, 0));
        return this;
    }

    /// <summary>Somebody who wants to come along.</summary>
    public CardCourse Friend(float x)
    {
        var post = course.Put("toys/roped post").Named("ColumnRope_01").At(x, 0, z).Turned(186);
        var friend = CardRunners.Add(course, "male_red", "hocus the second").At(x, 0, z).Turned(186).Feels(Mood.Scared);
        // CardRunners.Add gives each runner an enabled trigger. His is switched off while he is
        // tied, and the zone of the post stands in for it.
        friend.Part<CapsuleCollider>().Enabled = false;
        friend.With<SalvaorController>();
        var help = course.Group("Help").At(x, 3.1f, z - 0.5f);
        Words(help, 62).Order = 6;
        // Reversed, so the list runs from "rope 6" down to "rope 1", and the one hidden below is
        // "rope 6"; five stay up. The toy must have all six names, or Find gives null and this
        // throws.
        var ropes = Enumerable.Range(1, 6).Reverse().Select(i => post.Object.Transform.Find($"rope {i}")!.Object).ToList();
        // The first one is down: he can breathe.
        ropes[0].SetActive(false);
        post.With<RopePeopleController>(tied =>
        {
            // CardsPage.CountStars takes a post for unsolved as long as this help object is
            // active.
            tied.Ropes = ropes;
            tied.maleRed = friend.Part<PlayerController>();
            tied.textTmp = help.Object;
        });
        post.Zone(new(1.7f, 2.2f, 1.2f), new(0, 1.1f, 0));
        return this;
    }

    /// <summary>From here on, or up to here, only one gate of a pair counts.</summary>
    public CardCourse Pairs(bool begin)
    {
        // The mark is 9 wide, more than the road, so nobody runs round it. Put the gates concerned
        // between Pairs(true) and Pairs(false).
        course.Group(begin ? "SingleEntryEnter" : "SingleEntryExit").At(0, 1, z).With<SingleEntry>(mark => mark.IsEnter = begin)
            .Zone(new(9, 2, 0.5f));
        return this;
    }

    private DoorTrigger? Gate(int number, float x, bool isRate)
    {
        if (number == 0) return null;
        // The format writes the sign in both cases: 3 becomes "+3" and -2 becomes "-2". Zero has
        // already left above.
        var gate = Frame(x, number > 0 ? "toys/blue gate" : "toys/red gate", $"{number:+0;-0}", out var caption);
        return gate.Part<DoorTrigger>(door =>
        {
            door.Number = number;
            door.IsRate = isRate;
            door.Sign = gate.Object.Transform[0];
            door.Caption = caption;
        });
    }

    private Place Frame(float x, string toy, string text, out TextRenderer caption)
    {
        var gate = course.Group("door").At(x, 0, z);
        // Must stay the first child of the gate: Gate and Double fetch it as Transform[0] and hand
        // it to their controllers.
        var sign = gate.Group("Sign");
        // The toy's own number is always the same.
        sign.Put(toy).Turned(180).Sized(1.6f).Object.Transform.FindDeep("number")!.Object.SetActive(false);
        Words(sign.Group("Number").At(0, 3, -0.35f), 96).Text = text;
        caption = Words(sign.Group("Caption").At(0, 2.34f, -0.35f), 42);
        return gate.Zone(new(3.3f, 3, 0.4f), new(0, 1.5f, 0));
    }

    private static TextRenderer Words(Place place, float size) => place.Part<TextRenderer>(text =>
    {
        text.Order = 5;
        // The outline grows with the letters up to a limit of 9: size 42 gets 6, while size 96
        // would get 13.7 and is held at 9.
        text.Settings = text.Settings with { Size = size, OutlineWidth = MathF.Min(9, size / 7), OutlineColor = Look.Ink };
    });

    /// <summary>
    /// Builds the rope first, then lets fill put the load into a group 3.1 up. Floor is handed on
    /// to HangingRope: 0.8 for money, the height at which Money lies, and 0 for a bomb.
    /// </summary>
    private CardCourse Hang(float x, Action<Place> fill, float floor)
    {
        var rope = course.Group("rope").At(x, 0, z);
        rope.Sculpt("Hanging rope", made => made.Can(0.07f, 7, 0.02f).At(y: 4.4f).Cloth(0xF3E2C0), 1);
        var load = rope.Group("Load").At(0, 3.1f, 0);
        fill(load);
        // Reaches from 0.5 to 1.9 above the road, far below the load, because the cards of the
        // runners start at a height of 1.05.
        rope.Zone(new(0.9f, 1.4f, 0.5f), new(0, 1.2f, 0));
        rope.With<HangingRope>(hanging => (hanging.Load, hanging.Floor) = (load.Object.Transform, floor));
        return this;
    }

    /// <summary>
    /// The position is the centre of the trigger, and the bag hangs 0.5 below it. At a height of
    /// 0.8 the ball just touches the road.
    /// </summary>
    private static void Coin(Place above, float x, float y, float z) =>
        above.Group("yida").At(x, y, z).With<MoneyController>().With<SphereCollider>(ball => (ball.Radius, ball.IsTrigger) = (0.8f, true)).Put("toys/money bag")
            .At(0, -0.5f, 0).Turned(180).Sized(0.8f);

    private void Bad(string toy, float x, float size, Vector3 room)
    {
        var bad = course.Put(toy).At(x, 0, z).Turned(180).Sized(size).With<Hazard>();
        // room is meant in units of the road, but the zone belongs to a scaled toy, so the scale
        // is divided out first. For spikes, 2.5 / 1.3 gives 1.92, which the toy's size of 1.3
        // brings back to 2.5.
        bad.Zone(room / size, new(0, room.Y / size / 2, 0));
    }
}
