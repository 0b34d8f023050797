/*
 * Leads the crowd on the track and fires new figures in the last fight. OnCreate makes the first
 * members; later a change of Years or a call of SubPeople can cost the level, through BlowUp and
 * Fail. In Runner mode a new figure hangs under the leader and joins BeLedActors. In Crowd mode it
 * hangs under LevelRoot, is flung, and stays out of that list, so the count shown is of those who
 * came along the track.
 */
using Brisk;
using zezoraridadadude.actor;
using zezoraridadadude.data;
using zezoraridadadude.look;
using zezoraridadadude.Manager;
using zezoraridadadude.other;
using zezoraridadadude.Script.GameCore.Level;

namespace zezoraridadadude.player;

/// <summary>The crowd, and later the fort that fires it.</summary>
public sealed class Player : CrowdLeader<ActorBase>
{
    private const int FirstMembers = 3, MostGuests = 14;
    private const float FirstPlace = -18, FireRest = 0.5f;
    private float years;

    /// <summary>Until the fort may fire again.</summary>
    public float FireCold = 1;

    public Animator? FortAnimator;

    /// <summary>
    /// Worked out anew from years at each call; the fraction is cut off, so 12.9 counts as 12.
    /// </summary>
    public AvatarStruct Stage => Level.AvatarData.GetAvatar((int)years);

    /// <summary>Their looks, the room that they need, and the towers change with it. Younger than nothing they have lost.</summary>
    public override float Years
    {
        get => years;
        set
        {
            // Has to be read before years changes, as Stage follows it.
            var before = Stage;
            years = value;
            // Below zero the level is lost at once: no change of looks, no sound and no event.
            if (value < 0)
            {
                BlowUp();
                zezoraridadadudeEnter.Instance.Fail();
                return;
            }

            if (Stage != before) ChangePlayerPrefab();
            // Heard on the way up alone; growing younger changes the looks without it.
            if (Stage.MaxLevel > before.MaxLevel) Level.PlaySound(Level.UpEffect);
            EventManager.DispatchEvent("YearsChanged", value);
        }
    }

    protected override float Edge => 6;

    protected override bool IsRunning => Level.levelState == LevelState.Start;

    private static RunLevel Level => RunLevel.Instance!;

    public override void SubPeople(int Num)
    {
        // Losing as many as there are loses the level: of five people, 5 ends it and 4 leaves one.
        if (Num >= BeLedActors.Count)
        {
            BlowUp();
            zezoraridadadudeEnter.Instance.Fail();
        }
        else if (Num > 0)
        {
            // Scatter reads the first Num places of the list, so it comes before Dismiss changes
            // it.
            Scatter(Num);
            Dismiss(Num);
        }
    }

    /// <summary>Whoever came along stands round the last ruin in the end, on both sides of what lies in front of it.</summary>
    internal void Gather(Vector3 ruin)
    {
        for (var i = 0; i < Math.Min(MostGuests, BeLedActors.Count); i++)
        {
            var guest = BeLedActors[i];
            // Whole division makes pairs, and the sign puts them on both sides: guests 0 and 1
            // stand at 0.55 and -0.55 radians, 2 and 3 at 0.79 and -0.79.
            var (sin, cos) = MathF.SinCos((0.55f + i / 2 * 0.24f) * (i % 2 == 0 ? 1 : -1));
            // Pairs take turns between a near and a far ring, so neighbours do not hide each
            // other.
            var far = i / 2 % 2 == 0 ? 5.2f : 6.8f;
            guest.Object.SetActive(true);
            guest.IsLed = true;
            // The limits take off the ruin's own X, which keeps guests between -5.8 and 5.8 in the
            // world.
            guest.Transform.Position = ruin + new Vector3(Math.Clamp(sin * far, -5.8f - ruin.X, 5.8f - ruin.X), 0, -cos * far);
            guest.Transform.LocalScale = Vector3.Zero;
            guest.Transform.ScaleTo(1, 0.35f).Ease(Ease.BackOut).Delay(0.1f + i * 0.05f);
            guest.Rejoice();
        }
    }

    /// <summary>What the bomb on a gate does to all of them.</summary>
    internal void BlowUp()
    {
        World.Effects.Play("explosion", Transform.Position + 3.6f * Vector3.UnitY, 1.9f);
        World.Sounds.Play("explosion 2");
        // Toss takes the looks and leaves the members in the list. On the track Vanish would
        // remove them from it during this loop.
        foreach (var member in BeLedActors) member.Toss(stays: true);
        if (Eye.Of(World) is { } eye) eye.Shake(0.8f);
    }

    /// <summary>One sees so many of them fly off, the oldest first.</summary>
    private void Scatter(int count)
    {
        for (var i = 0; i < count; i++) BeLedActors[i].Toss();
    }

    public override void SpawnActor()
    {
        var isFort = Level.GameMode == GameMode.Crowd;
        var made = World.Instantiate(PlayerPrefab, isFort ? Level.LevelRoot : Transform);
        made.SetActive(true);
        AddActorToFormation(made.Get<ActorBase>()!);
    }

    public void AddActorToFormation(ActorBase inActors)
    {
        inActors.Dress(Stage);
        inActors.Object.Layer = World.Layers.Find(LayerName.PlayerActor);
        if (Level.GameMode == GameMode.Crowd)
        {
            // Starts where the leader is and returns before the list is touched: shots do not
            // raise the head count.
            inActors.Transform.Position = Transform.Position;
            inActors.Fling();
            return;
        }

        // Until they run they look at us.
        if (Level.levelState == LevelState.WaitStart) inActors.render.LocalEuler = new(0, 180, 0);
        // The count before adding is the newcomer's own place in the rings, so this comes before
        // Add. Places are two radii apart, the width of one figure.
        inActors.Transform.LocalPosition = Rings.At(BeLedActors.Count, 2 * Stage.CapsuleRadius, first: 1);
        BeLedActors.Add(inActors);
    }

    /// <summary>On the track the last one to go loses the level.</summary>
    public void RemoveActor(ActorBase inActors)
    {
        // Fired figures are not in the list, so their end in the last fight cannot lose the level.
        if (Level.GameMode != GameMode.Runner) return;
        BeLedActors.Remove(inActors);
        if (BeLedActors.Count == 0) zezoraridadadudeEnter.Instance.Fail();
    }

    public void ChangePlayerPrefab()
    {
        foreach (var member in BeLedActors)
        {
            member.Dress(Stage);
            // The punch is on render, which stays while Dress changes the model below it.
            member.render.PunchScale(new(0.25f, 0.45f, 0.25f), 0.45f, 4);
        }
    }

    protected override void OnCreate()
    {
        // Comes before AddPeople, which needs to know what to make.
        Begin(Level.Actor, Level.LevelRoot);
        AddPeople(FirstMembers);
        UIManager.Instance.OpenUI(UIType.UIHeadBar);
        HuaGui.Transform.Position = new(0, 0, FirstPlace);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        Fire();
    }

    private void Fire()
    {
        if (Level.GameMode != GameMode.Crowd || !IsRunning || Level.IsWon) return;
        // Holding on fires about twice a second. The wait also runs down without a touch, so after
        // a pause the first touch fires at once.
        if (bTouched && FireCold <= 0)
        {
            SpawnActor();
            FireCold = FireRest;
            if (FortAnimator != null) FortAnimator.Play("Fire");
            World.Sounds.Play("cannon");
        }

        FireCold -= Clock.Delta;
    }
}
