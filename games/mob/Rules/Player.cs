using Brisk;
using zezoraridadadude.actor;
using zezoraridadadude.data;
using zezoraridadadude.Manager;
using zezoraridadadude.other;
using zezoraridadadude.Script.GameCore.Level;

namespace zezoraridadadude.player;

/// <summary>The crowd, and later the fort that fires it.</summary>
public sealed class Player : CrowdLeader<ActorBase>
{
    private const int FirstMembers = 3;
    private const float FirstPlace = -18, FireRest = 0.5f;
    private float years;

    /// <summary>Until the fort may fire again.</summary>
    public float FireCold = 1;

    public Animator? FortAnimator;

    public AvatarStruct Stage => Level.AvatarData.GetAvatar((int)years);

    /// <summary>Their looks, the room that they need, and the towers change with it. Younger than nothing they have lost.</summary>
    public float Years
    {
        get => years;
        set
        {
            var before = Stage;
            years = value;
            if (value < 0)
            {
                zezoraridadadudeEnter.Instance.Fail();
                return;
            }

            if (Stage != before) ChangePlayerPrefab();
            if (Stage.MaxLevel > before.MaxLevel) Level.PlaySound(Level.UpEffect);
            EventManager.DispatchEvent("YearsChanged", value);
        }
    }

    protected override float Edge => 6;

    protected override bool IsRunning => Level.levelState == LevelState.Start;

    private static RunLevel Level => RunLevel.Instance!;

    /// <summary>Taking all of them is a loss.</summary>
    public void SubPeople(int Num)
    {
        if (Num >= BeLedActors.Count) zezoraridadadudeEnter.Instance.Fail();
        else if (Num > 0) Dismiss(Num);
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
            inActors.Transform.Position = Transform.Position;
            inActors.Fling();
            return;
        }

        inActors.Transform.LocalPosition = Rings.At(BeLedActors.Count, 2 * Stage.CapsuleRadius, first: 1);
        BeLedActors.Add(inActors);
    }

    /// <summary>On the track the last one to go loses the level.</summary>
    public void RemoveActor(ActorBase inActors)
    {
        if (Level.GameMode != GameMode.Runner) return;
        BeLedActors.Remove(inActors);
        if (BeLedActors.Count == 0) zezoraridadadudeEnter.Instance.Fail();
    }

    public void ChangePlayerPrefab()
    {
        foreach (var member in BeLedActors) member.Dress(Stage);
    }

    protected override void OnCreate()
    {
        PlayerPrefab = World.Instantiate(Level.Actor, Level.LevelRoot);
        PlayerPrefab.SetActive(false);
        HuaGui = World.Create("HuaGui", Level.LevelRoot);
        Transform.SetParent(HuaGui.Transform);
        AddPeople(FirstMembers);
        var shape = Object.Add<CapsuleCollider>();
        (shape.IsTrigger, shape.Offset) = (true, Vector3.UnitY);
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
        if (Level.GameMode != GameMode.Crowd || !IsRunning) return;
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
