/*
 * Builds the moving and cutting parts of a Hall: saws, bars, buttons, levers and the machines they
 * drive. A level first makes a thing and its buttons, then passes both to Lift or Swing, which use
 * the private Machine to join them with a start and a goal. Lock goes the same way without
 * buttons, while Crank and Round wire up components of their own. Methods that finish a job return
 * the Hall for chaining; those whose result is needed elsewhere return the Place or the MButton.
 */
using VedivavAzo;
using static Toys.Palette;

namespace Content.ElasticGame;

// What moves, cuts and opens.
internal sealed partial class Hall
{
    /// <summary>Red and white: it cuts.</summary>
    public Hall Saw(float x, float y, float size = 0.8f)
    {
        // size is the radius of the trigger, and the picture is scaled along with it. The collider
        // sits on the outer group, so turning the blade does not touch it.
        var saw = root.Group("Saw").At(x, y, 0).With<SphereCollider>(room => (room.Radius, room.IsTrigger) = (size, true));
        var blade = saw.Group("Blade").At(0, 0, 0.8f);
        blade.Put("toys/wall saw").Turned(180).Sized(size / 0.95f);
        saw.With<DamageMechanism>(made => made.blade = blade.Object.Transform);
        return this;
    }

    /// <summary>Nothing passes it but what it opens for.</summary>
    /// <param name="turn">Of its length.</param>
    public Place Bar(float x, float y, float length, float turn = 0)
    {
        var bar = root.Group("Bar").At(x, y, 0).Turned(0, 0, turn).Box(new(length, 0.4f, Depth));
        bar.Sculpt("Steel", steel =>
        {
            steel.Box(length, .4f, .8f, .12f).Metal(Gunmetal);
            // One stripe for each full 0.7 of length, counted from the left end. A length of 3
            // gives four, at -1.15, -0.45, 0.25 and 0.95. They are slightly thicker than the steel
            // so that they show on its surface.
            for (var i = 0; i < (int)(length / .7f); i++) steel.Box(.3f, .42f, .82f, .04f).At((i + .5f) * .7f - length / 2).Paint(Marigold);
        }, 1).At(0, 0, 0.6f);
        return bar;
    }

    /// <summary>On a mat. Pressed as long as something lies on it.</summary>
    public MButton Button(float x, float y, int color = 0xFFC83D)
    {
        var button = root.Group("Button").At(x, y, 0)
            .Zone(new(0.9f, 0.5f, Depth), new(0, 0.35f, 0));
        button.Sculpt("Base", made => made.Can(.62f, .16f, .05f).At(y: .08f).Metal(Gunmetal), 1).At(0, 0, 0.4f);
        // The cap is a group of its own, because it becomes btn, the part the component moves,
        // while base and zone stay put.
        var cap = button.Group("Cap").At(0, 0, 0.4f);
        cap.Sculpt("Cap", made => made.Can(.48f, .3f, .1f).At(y: .24f).Paint(color), 1);
        var glow = Glow(button, 0.3f);
        return button.Part<MButton>(made =>
        {
            made.btn = cap.Object.Transform;
            // Press here and Trigger in Lever are what makes the one spring back and the other
            // stay.
            made.putWay = PutWay.Press;
            made.glow = glow;
        });
    }

    /// <summary>Flips at a touch, and stays so.</summary>
    public MButton Lever(float x, float y)
    {
        var lever = root.Group("Lever").At(x, y, 0).With<SphereCollider>(room => (room.Radius, room.IsTrigger) = (0.6f, true));
        lever.Sculpt("Base", made => made.Ball(.4f, .4f, .3f).Metal(Gunmetal), 1).At(0, 0, 0.6f);
        var arm = lever.Group("Arm").At(0, 0, 0.4f).Turned(0, 0, -30);
        arm.Sculpt("Arm", made =>
        {
            made.Tube(.1f, (0, 0, 0), (0, .9f, 0)).Metal(Steel);
            made.Ball(.24f).At(y: 1).Paint(Marigold);
        }, 1);
        var glow = Glow(lever, 0.4f);
        return lever.Part<MButton>(made =>
        {
            made.btn = arm.Object.Transform;
            made.putWay = PutWay.Trigger;
            made.glow = glow;
        });
    }

    /// <summary>Goes to another place as long as all of these buttons are pressed.</summary>
    public Hall Lift(Place thing, float x, float y, float seconds, params MButton[] buttons)
    {
        // The time is set on the component that Machine returns; x and y are where the thing's
        // middle ends up.
        Machine<Mechanism>(thing, x, y, buttons).moveTime = seconds;
        return this;
    }

    /// <summary>Turns about a place, until its middle is there.</summary>
    public Hall Swing(Place thing, (float X, float Y) pivot, float x, float y, params MButton[] buttons)
    {
        var machine = Machine<Mechanism>(thing, x, y, buttons);
        machine.moveWay = MoveWay.Rotate;
        // Machine leaves point1 at the root's origin, so the pivot has to be set afterwards. Its
        // distance to the thing's middle should equal that to the goal, or the turn cannot end
        // there.
        machine.point1.LocalPosition = new(pivot.X, pivot.Y, 0);
        return this;
    }

    /// <summary>For a key. Then something goes away.</summary>
    public Hall Lock(float x, float y, Place gate, float toX, float toY)
    {
        var place = root.Group("Lock").At(x, y, 0).With<SphereCollider>(room => (room.Radius, room.IsTrigger) = (0.7f, true));
        var closed = place.Put("toys/padlock").At(0, -0.5f, 0.3f).Turned(180).Sized(0.9f);
        var open = place.Sculpt("Open", made =>
        {
            made.Box(.9f, .7f, .4f, .12f).Paint(0x4CDB6E);
            made.Tube(.09f, (-.3f, .3f, 0), (-.3f, .8f, 0), (0, 1, 0), (.3f, .9f, 0)).Metal(Steel);
        }, 1).At(0, 0, 0.3f);
        // Passing the place puts the component on the object with the trigger, where the key
        // arrives. The list of buttons is empty, since the key alone does it.
        var machine = Machine<VedivavAzo.Lock>(gate, toX, toY, [], place);
        // Both looks are built now and handed over, so the component can change one for the other.
        machine.closeLock = closed.Object;
        machine.openLock = open.Object;
        return this;
    }

    /// <summary>A crank that winds something up and down between two heights.</summary>
    public Hall Crank(float x, float y, Place thing, float lowest, float highest)
    {
        var wheel = root.Group("Crank").At(x, y, 0);
        wheel.Sculpt("Wheel", made =>
        {
            made.Ring(.95f, .14f).Turn(x: 90).Paint(Marigold);
            made.Tube(.1f, (0, 0, 0), (0, .95f, 0)).Paint(Marigold).Around(5, Vector3.UnitZ);
            made.Ball(.26f, .26f, .3f).Metal(Steel);
            made.Ball(.24f, .24f, .3f).At(y: .95f, z: -.1f).Paint(Cherry);
        }, 1.5f).At(0, 0, 1);
        // The rope and both limits use this X, so the thing travels straight up and down. It must
        // be a child of the root, or its local position would not match theirs.
        var place = thing.Object.Transform.LocalPosition;
        root.Sculpt("Rope", made =>
        {
            // Runs from the wheel up to 5.6, across and down to just above the highest point. It
            // is built once and does not follow the thing.
            made.Tube(.06f, (x, y, 0), (x, 5.6f, 0), (x, 5.6f, 0), (place.X, 5.6f, 0), (place.X, 5.6f, 0), (place.X, highest + .3f, 0)).Cloth(Cream);
            foreach (var pulley in new[] { x, place.X }) made.Can(.28f, .2f).Turn(x: 90).At(pulley, 5.5f, -.1f).Paint(Cherry);
        }, 1).At(0, 0, 2.4f);
        var high = root.Group("LULimit").At(place.X, highest, 0);
        var low = root.Group("RDLimit").At(place.X, lowest, 0);
        // A child of the wheel, so it goes round with it. It sits 0.95 from the middle, at the
        // rim, with a wide trigger for the hand to catch.
        wheel.Group("Handle").At(0, 0.95f, 0).With<SphereCollider>(room => (room.Radius, room.IsTrigger) = (0.8f, true)).With<Reel>(reel =>
        {
            reel.center = wheel.Object.Transform;
            reel.moveGo = thing.Object.Transform;
            reel.LULimit = high.Object.Transform;
            reel.RDLimit = low.Object.Transform;
        });
        return this;
    }

    /// <summary>Goes round these places for ever.</summary>
    public Hall Round(Place thing, float speed, params (float X, float Y)[] places)
    {
        // Made in the order given, which is the order of the way.
        var points = places.Select(place => root.Group("Point").At(place.X, place.Y, 0).Object.Transform).ToArray();
        root.Group("Slider").With<SliderWay>(way =>
        {
            way.points = points;
            way.moveGo = thing.Object.Transform;
            way.moveTime = speed;
        });
        root.Sculpt("Rail", made =>
        {
            // The remainder leads the last piece back to the first place and closes the ring. With
            // two places both pieces cover the same line.
            for (var i = 0; i < places.Length; i++)
                made.Tube(.07f, (places[i].X, places[i].Y, 0), (places[(i + 1) % places.Length].X, places[(i + 1) % places.Length].Y, 0)).Metal(Gunmetal);
        }, 1).At(0, 0, 3.2f);
        return this;
    }

    /// <summary>A limb that no saw harms. It can be dragged while the button is held.</summary>
    public Hall SpringArm(PlayerCtrl boy, MButton button, float x, float y, float toX, float toY)
    {
        var wall = root.Group("Arm box").At(x, y, 0);
        wall.Sculpt("Box", made => made.Box(.8f, 1.1f, .8f, .12f).Paint(Cherry), 1).At(0, 0, 0.6f);
        var arm = Limb("Spring arm", wall, default, (toX, toY), isFoot: false, 1, 0xE8473F, 0xFFB0A6);
        arm.isExtendZhuanzi = true;
        arm.trigger.isExtended = true;
        arm.rope.Length = 0.8f;
        arm.rig.GravityShare = 0.2f;
        // From here on the boy owns it like his other arms.
        boy.arms.Add(arm);
        // The plain button is replaced on the same object. Its three values must be copied before
        // DestroyNow, and the caller must not use the MButton afterwards.
        var extend = button.Object.Add<MButtonExtend>();
        extend.btn = button.btn;
        extend.putWay = button.putWay;
        extend.glow = button.glow;
        extend.extendLimb = arm;
        button.DestroyNow();
        return this;
    }

    /// <summary>
    /// Made here and only handed to the component as glow; y is the height above the button's or
    /// lever's own place.
    /// </summary>
    private SceneObject Glow(Place place, float y)
    {
        var glow = place.Flat("skin/effect/glow", -5).At(0, y, 1.5f).Sized(1.6f).With<SpriteRenderer>(shown => shown.Color = Engine.Color.Rgb(0x9DFFB0, 0.95f));
        return glow.Object;
    }

    /// <summary>
    /// Gives back the component, so that callers can set what is special to them. Both points hang
    /// on the root and not on the thing, so they stay where they are while it moves.
    /// </summary>
    private T Machine<T>(Place thing, float x, float y, MButton[] buttons, Place? on = null) where T : Mechanism
    {
        var machine = on ?? root.Group("Machine");
        var pivot = root.Group("point1");
        var goal = root.Group("point2").At(x, y, 0);
        return machine.Part<T>(made =>
        {
            made.mbts = [.. buttons];
            made.moveGo = thing.Object.Transform;
            made.point1 = pivot.Object.Transform;
            made.point2 = goal.Object.Transform;
        });
    }
}
