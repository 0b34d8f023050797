/*
 * Builds what can be carried in a Hall and what it is used on: key, fork, bombs and shells on one
 * side, gun, planks, bricks and troll on the other. Prop<T> gives all carried things the same body
 * and layer, and Supply adds a way back for those that get lost. Most targets are told apart by
 * their tag, so a new kind needs the right tag as well as a look.
 */
using VedivavAzo;
using static Toys.Palette;

namespace Content.ElasticGame;

// What hands carry, and what it is for.
internal sealed partial class Hall
{
    public Place Key(float x, float y)
    {
        // The box is 0.7 wide and high, twice the radius. The picture is moved down to fit around
        // the middle.
        var key = Prop<Prop>("Key", x, y, 0.35f);
        key.Object.Tag = TagManager.Key;
        key.Put("toys/key").At(0, -0.6f, 0.2f).Turned(180).Sized(0.85f);
        return key;
    }

    public Place Fork(float x, float y)
    {
        // A Weapon instead of a plain Prop, and that type is all that marks it here.
        var fork = Prop<Weapon>("Fork", x, y, 0.4f);
        fork.Put("toys/pitchfork").At(0, -0.3f, 0.3f).Turned(180).Sized(0.8f);
        return fork;
    }

    /// <summary>A new one comes as soon as one is lost.</summary>
    public Hall Bombs(float x, float y) => Supply("Bomb", x, y, bomb => bomb.Put("toys/bomb").At(0, -0.4f, 0.2f).Turned(180).Sized(1.3f), typeof(Boom));

    public Hall Shells(float x, float y) => Supply("Shell", x, y, shell => shell.Sculpt("Shell", made =>
    {
        made.Can(.28f, .5f, .05f).Paint(Marigold);
        made.Ball(.27f, .4f, .27f).At(y: .25f).Paint(Cherry);
    }, 1), typeof(Bullet));

    /// <summary>Fires what is put into it, up.</summary>
    public Hall Gun(float x, float y, float turn = 0)
    {
        // The turn is on the whole group, so barrel and trigger lean together.
        var gun = root.Group("Gun").At(x, y, 0).Turned(0, 0, turn).With<SphereCollider>(room => (room.Radius, room.IsTrigger) = (0.75f, true)).With<Gun>();
        gun.Object.Tag = TagManager.Gun;
        gun.Sculpt("Barrel", made =>
        {
            made.Can(.5f, 1.2f, .1f).At(y: .1f).Paint(0x5AA8F0);
            made.Ring(.5f, .1f).At(y: .7f).Metal(Marigold);
            made.Ball(.62f, .5f, .5f).At(y: -.5f).Metal(Gunmetal);
        }, 1.5f).At(0, 0, 0.8f);
        return this;
    }

    /// <summary>Takes along what lies on it, wherever it goes.</summary>
    public Place Tray(float x, float y, float length)
    {
        // A solid box and not a zone, so things can lie on it. The tag MoveWood sets it apart from
        // other wood.
        var tray = root.Group("Tray").At(x, y, 0).Box(new(length, 0.3f, Depth));
        tray.Object.Tag = TagManager.MoveWood;
        tray.Sculpt("Wood", made =>
        {
            made.Box(length, .3f, .9f, .06f).Wood(0xD99A55);
            foreach (var side in new[] { -1, 1 }) made.Box(.14f, .5f, 1, .05f).At(side * length / 2, .1f).Metal(Marigold);
        }, 1).At(0, 0, 0.4f);
        return tray;
    }

    /// <summary>In the way until something breaks it.</summary>
    public Hall Plank(float x, float y, float length = 3)
    {
        var plank = root.Group("Plank").At(x, y, 0).Box(new(length, 0.4f, Depth));
        plank.Object.Tag = TagManager.BreakWood;
        // One collider and tag for the whole plank, but three pieces to see. With length 3 they
        // stand at -1, 0 and 1, each 0.96 wide, which leaves narrow gaps.
        for (var i = 0; i < 3; i++)
        {
            // Kinematic, so gravity does not pull the pieces down while the plank is whole.
            var piece = plank.Group("Piece").At((i - 1) * length / 3, 0, 0.4f).With<Body3D>(body => body.Kind = BodyKind.Kinematic);
            piece.Sculpt("Wood", made => made.Box(length / 3 - .04f, .4f, .8f, .06f).Wood(i % 2 == 0 ? 0xD99A55 : 0xC98845), 1);
        }

        return this;
    }

    public Hall Bricks(params (float X, float Y)[] places)
    {
        foreach (var (x, y) in places)
        {
            var brick = root.Group("Brick").At(x, y, 0).Box(new(1, 0.6f, Depth));
            brick.Object.Tag = TagManager.Zhuanzi;
            // A little smaller than its box of 1 by 0.6, so that joints show between bricks laid
            // edge to edge.
            brick.Sculpt("Clay", made => made.Box(.96f, .56f, .8f, .06f).Paint(0xD9694A), 1).At(0, 0, 0.5f);
        }

        return this;
    }

    /// <summary>He sits where one would like to hold on, in a soap bubble that lets nobody in.</summary>
    public Hall Troll(float x, float y)
    {
        var troll = root.Group("Troll").At(x, y, 0).Box(new(2.6f, 3, Depth), new(0, 0.45f, 0));
        troll.Object.Tag = TagManager.Enemy;
        troll.Put("toys/troll").At(0, -0.1f, 0.2f).Turned(180).Sized(1.1f).Plays("breathe");
        // Hangs on the root beside the troll and has its own tag. Unlike the other spheres it is
        // no trigger, so it really keeps things out.
        var bubble = root.Group("Bubble").At(x, y + 0.5f, 0).With<SphereCollider>(room => room.Radius = 1.7f);
        bubble.Object.Tag = TagManager.Bubble;
        bubble.Sculpt("Soap", made => made.Ball(1.7f).Bubble(0xBFE9FF), 2).At(0, 0, 0.4f).With<MeshRenderer>(shown => shown.CastsShadow = false);
        return this;
    }

    /// <summary>
    /// T must come from Prop, because Supply looks the component up by that base type.
    /// </summary>
    private Place Prop<T>(string name, float x, float y, float radius) where T : Prop
    {
        var prop = root.Group(name).At(x, y, 0);
        prop.Object.Layer = LayerManager.Prop;
        return prop.Box(new(2 * radius, 2 * radius, 1)).With<Body3D>(body => (body.Mass, body.SpinDrag) = (0.5f, 12))
            .With<T>();
    }

    private Hall Supply(string name, float x, float y, Action<Place> look, Type kind)
    {
        // Only Boom is asked for; any other type gives a Bullet.
        var sample = kind == typeof(Boom) ? Prop<Boom>(name, x, y, 0.4f) : Prop<Bullet>(name, x, y, 0.35f);
        look(sample.Hidden());
        // Whatever falls out of the picture comes back.
        var drain = root.Group("Drain").At(0, -9, 0).Zone(new(40, 1, Depth));
        // Marks where the supply stands. It is separate from the sample, so it stays when the
        // sample is carried off.
        var start = root.Group("oriPoint").At(x, y, 0);
        drain.With<PropLoop>(loop => (loop.oriPos, loop.props) = (start.Object.Transform, [sample.Object.Get<Prop>()!]));
        return this;
    }
}
