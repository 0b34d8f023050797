using System.Runtime.InteropServices;

namespace VedivavAzo;

/// <summary>The boy: his head and trunk hang between four limbs of rubber, of which a finger drags one at a time.</summary>
public sealed class PlayerCtrl : ComponentSingleton<PlayerCtrl>
{
    private const float Reach = 1.1f, Trembling = 0.02f, Snap = 0.15f;

    /// <summary>Thickness of a limb: at rest it is as thick as the first, and never thinner than the second.</summary>
    private const float Thick = 0.42f, Thinnest = 0.15f, Thickest = 0.27f;

    private Mood mood;
    private float sound;
    private MeshRenderer[] skins = [];

    public Body3D head = null!;

    /// <summary>What one sees of head and trunk.</summary>
    public Transform figure = null!;

    /// <summary>Looks on, and feels with him.</summary>
    public Transform? friend;

    public List<LimbsCtrl> limbs = [];

    /// <summary>What else can be dragged: arms of machines.</summary>
    public List<LimbsCtrl> arms = [];

    /// <summary>The longest limb: up to x he smiles, from y on he is worried, at z he tears.</summary>
    public Vector3 changeLength = new(4, 6, 7.2f);

    /// <summary>Of his head: as long as he smiles, when he is worried, and just before he tears.</summary>
    public Color smileColor = Color.White, normalColor = Color.Rgb(0xFFE3CF), panicColor = Color.Rgb(0xFF9A88);

    /// <summary>Hangs on the limb that will tear.</summary>
    public SceneObject? warning;

    /// <summary>How rubber sounds when it is pulled.</summary>
    public SoundSource voice = null!;

    public LimbsCtrl? ctrlingLimb { get; private set; }

    /// <summary>How long the longest limb is.</summary>
    public float Longest
    {
        get
        {
            var longest = 0f;
            foreach (var limb in limbs) longest = MathF.Max(longest, limb.rope.CurrentLength);
            return longest;
        }
    }

    private static GameManager Game => GameManager.Instance!;

    /// <summary>From now on he only feels.</summary>
    public void GameOver(Mood how)
    {
        if (ctrlingLimb != null) ctrlingLimb.OnPointerUp();
        ctrlingLimb = null;
        head.Kind = BodyKind.Kinematic;
        foreach (var limb in limbs) limb.rig.Kind = BodyKind.Kinematic;
        Warn(false);
        Feel(how);
    }

    /// <summary>The last hold can't be let go.</summary>
    public void CheckIK()
    {
        var holds = limbs.Count(static limb => limb.IsHolding);
        if (holds == 0) return;
        foreach (var limb in limbs) limb.CanDrag = holds > 1 || !limb.IsHolding;
    }

    protected override void OnUpdate()
    {
        if (!Game.gaming || Game.gameOver) return;
        if (World.Input.WentDown && !World.Pointers.IsOverInterface(World.Input.Position)) Take();
        if (ctrlingLimb != null)
        {
            if (World.Input.IsHeld) ctrlingLimb.OnDrag();
            else
            {
                ctrlingLimb.OnPointerUp();
                ctrlingLimb = null;
            }
        }

        var length = Longest;
        Feel(length < changeLength.X ? Mood.Smile : length <= changeLength.Y ? Mood.Usual : Mood.Scared);
        var color = ColorAt(length);
        foreach (var skin in skins) skin.Values.Set("_Color", color);
        Warn(length > changeLength.Y);
        if (length > changeLength.Z) Tear();
        Creak(length);
    }

    public Color ColorAt(float length)
    {
        var x = changeLength.X;
        var y = changeLength.Y;
        var z = changeLength.Z;
        return length < x ? smileColor : length <= y ? Color.Lerp(smileColor, normalColor, (length - x) / (y - x))
            : Color.Lerp(normalColor, panicColor, Math.Min((length - y) / (z - y), 1));
    }

    protected override void OnStart() => skins = [.. figure.FindDeep("head")!.Object.GetAllBelow<MeshRenderer>(true)];

    protected override void OnLateUpdate()
    {
        foreach (var limb in limbs) Show(limb);
        foreach (var arm in arms) Show(arm);
        figure.LocalPosition = mood == Mood.Scared && !Game.gameOver ? new(Trembling * MathF.Sin(Clock.Time * 70), 0, 0) : default;
    }

    private void Take()
    {
        var eye = World.MainCamera!;
        var finger = eye.ScreenToWorld(new(World.Input.Position, eye.WorldToScreen(head.Transform.Position).Z));
        var nearest = Reach;
        foreach (var limb in limbs.Concat(arms))
        {
            var far = Vector2.Distance(limb.Transform.Position.AsVector2(), finger.AsVector2());
            if (far < nearest)
            {
                nearest = far;
                ctrlingLimb = limb;
            }
        }

        if (ctrlingLimb != null) ctrlingLimb.OnPointerDown();
    }

    /// <summary>The longest one goes first, and the others after it.</summary>
    private void Tear()
    {
        foreach (var (i, limb) in limbs.OrderByDescending(static limb => limb.rope.CurrentLength).Index())
        {
            if (i == 0) limb.Tear();
            else CallLater(limb.Tear, Snap * i);
        }

        VedivavAzoEnter.Instance.Fail();
        // Nothing holds him any more.
        (head.Kind, head.GravityShare, head.Drag) = (BodyKind.Dynamic, 1, 0.5f);
    }

    /// <summary>Higher, louder and faster the nearer it is to tearing.</summary>
    private void Creak(float length)
    {
        sound -= Clock.Delta;
        if (ctrlingLimb == null || length < changeLength.X || sound > 0) return;
        var share = Math.Min((length - changeLength.X) / (changeLength.Z - changeLength.X), 1);
        sound = 0.5f - 0.3f * share;
        voice.Pitch = 0.8f + 0.7f * share;
        voice.Volume = 0.4f + 0.6f * share;
        voice.Play();
        if (length > changeLength.Y) World.Sounds.Play("warning", 0.5f);
    }

    private void Warn(bool isOn)
    {
        if (warning == null) return;
        if (warning.IsSelfActive != isOn) warning.SetActive(isOn);
        if (!isOn) return;
        var longest = limbs[0];
        foreach (var limb in limbs)
            if (limb.rope.CurrentLength > longest.rope.CurrentLength) longest = limb;
        var places = longest.rope.Positions;
        warning.Transform.Position = places[places.Length / 2] with { Z = -2 };
        warning.Transform.LocalScale = new(0.9f + 0.15f * MathF.Sin(Clock.Time * 22));
    }

    private void Feel(Mood how)
    {
        if (mood == how) return;
        mood = how;
        figure.Object.Feel(how);
        if (friend == null) return;
        friend.Object.Feel(how);
        if (how == Mood.Grin) friend.Hop(0.9f, 0.9f, 2);
    }

    /// <summary>The farther it is pulled, the thinner it is and the farther apart are its stripes.</summary>
    private static void Show(LimbsCtrl limb)
    {
        if (!limb.tube.Enabled) return;
        limb.rope.CopyShown(limb.tube.Anchors);
        if (limb.IsTorn) limb.tube.Anchors.RemoveAt(0);
        var radius = Math.Clamp(Thick / MathF.Sqrt(MathF.Max(limb.rope.CurrentLength, 0.1f)), Thinnest, Thickest);
        CollectionsMarshal.SetCount(limb.tube.Radii, limb.tube.RingCount);
        CollectionsMarshal.AsSpan(limb.tube.Radii).Fill(radius);
    }
}
