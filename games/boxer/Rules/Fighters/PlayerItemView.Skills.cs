namespace RazoRadidEnter;

public enum DrawType
{
    None,
    Circle,
    Triangle,
    TriangleDown,
}

// A drawn shape is a skill: a double plays it where he stands, and nobody can touch him meanwhile.
public partial class PlayerItemView
{
    private const float SkillFactor = 1.25f, SkillForce = 9, Ahead = 1.7f;

    /// <summary>Seconds until a skill has its full strength again. Below a share of it everybody can touch him while he plays it.</summary>
    private const float BreathTime = 1.5f, LeastCover = 0.7f;

    private static readonly Color Rested = Color.Rgb(0x2F8BFF), Breathless = Color.Rgb(0x2F8BFF, 0.2f), Tottering = Color.Rgb(0xFFC400);

    protected SkillProxy skillProxy = null!;

    private PlayerAnimProxy animProxy = null!;
    private SpriteRenderer? breathRing;
    private float restedAt, skillPower;

    /// <summary>How strong his next skill is, 0 to 1: one after the other at once are weak.</summary>
    public float Breath => Math.Clamp(1 - (restedAt - ItemGO.World!.Clock.Time) / BreathTime, 0, 1);

    public void UseSkill(DrawType type)
    {
        switch (type)
        {
            case DrawType.Circle:
                SkillCirecle();
                break;
            case DrawType.Triangle:
                SkillTriangle();
                break;
            case DrawType.TriangleDown:
                SkillTriangleDown();
                break;
        }
    }

    /// <summary>Whirls round.</summary>
    public void SkillCirecle() => Perform("Skill3", 0, ParticleType.Fx_skill_3, 0);

    /// <summary>Shakes the ground.</summary>
    public void SkillTriangle() => Perform("Skill1", 0, ParticleType.Fx_skill_1, 0);

    /// <summary>Strikes what is before him.</summary>
    public void SkillTriangleDown() => Perform("Skill2", 1, ParticleType.Fx_skill_2, Ahead);

    protected virtual void AddListen()
    {
        skillProxy = ItemGO.Get<SkillProxy>()!;
        weaponProxy = ItemGO.Get<WeaponProxy>();
        animProxy = ObjectPool.Instance.Get("Role", "PlayerAnim")!.Get<PlayerAnimProxy>()!;
        ItemGO.GetBelow<HeroMark>(true)?.Lines.Add(animProxy.Get<Contour>()!);
        animProxy.animTR = Trans;
        animProxy.OnTriggerStaty = OnTriggerStaty;
        animProxy.ClearData();
        skillProxy.skillList = animProxy.skillList;
        ListenToHands();
        breathRing = ItemGO.GetBelow<FloorRing>(true)!.Get<SpriteRenderer>();
        if (colliderProxy != null) colliderProxy.BreackAction = OnBreakAction;
        ItemGO.GetBelow<TriggerWeapon>(true)!.TriggerEnter = OnTriggerWeaponEnter;
    }

    protected void ListenToHands()
    {
        FindBoxes();
        var mask = World.Layers.Mask(Atk_Mask);
        foreach (var hand in new[] { controller!.GrabLeft, controller.GrabRight }) (hand.Mask, hand.ColliderStay) = (mask, OnColliderStayEvent);
        if (colliderProxy != null) (colliderProxy.Mask, colliderProxy.ColliderStay) = (mask, OnColliderStayEvent);
    }

    private void Perform(string motion, int volume, ParticleType effect, float ahead)
    {
        if (State is RoleState.None or RoleState.Idle or RoleState.Die || !controller!.balanced) return;
        skillPower = Breath;
        restedAt = World.Clock.Time + BreathTime;
        SetSkill();
        SoundMgr.Instance.PlaySound("whoosh 3");
        animProxy.SetData(BoxSize, motion, Strike, ClearSkill);

        void Strike()
        {
            var place = animProxy.rootRT.Position + animProxy.rootRT.Forward * ahead + new Vector3(0, 0.4f, 0);
            ParticleMgr.Instance.CreateParticle(effect, place, 0.6f + skillPower);
            skillProxy.ShowSkill(volume);
            SoundMgr.Instance.PlaySound(skillPower > LeastCover ? "punch 4" : "punch 1");
            CameraMgr.Instance.Feel(skillPower);
        }
    }

    private void SetSkill()
    {
        CoDelegator.StopCoroutineEx(CoMove);
        // Drawing a shape was no miss.
        isMissing = false;
        controller!.Figure.Stagger(-1);
        controller.PunchDown(PunchType.Right);
        State = RoleState.DrawMove;
        controller.Move(0, default, defaultSpeed);
        // Whoever still stands in the room of the last one is hit again.
        skillProxy.HideSkill();
        SetTouchable(false);
    }

    private void ClearSkill()
    {
        SetTouchable(true);
        animProxy.ClearData();
        skillProxy.HideBoxEffect();
        skillProxy.HideSkill();
        CoMove = null;
        if (State is RoleState.DrawMove or RoleState.ATK) State = RoleState.Move;
    }

    /// <summary>What nobody can touch is not seen either: one sees the double.</summary>
    private void SetTouchable(bool isOn)
    {
        var layer = World.Layers.Find(isOn || skillPower < LeastCover ? PLAYER_LAYER : Sides.Untouchable);
        foreach (var part in controller!.Figure.Parts) part.Object.Layer = layer;
        skillProxy.ShowSkin(isOn);
    }

    /// <summary>A skill has reached somebody.</summary>
    private void OnTriggerStaty(SceneObject other)
    {
        if (other.Get<Body>() is not { } body || !TakeForce(body)) return;
        var way = Toward(animProxy.Transform.Position, body.Transform.Position) with { Y = 0.45f };
        Push(body, way * defaultForce * SkillFactor * SkillForce * skillPower, body.Transform.Position);
        ParticleMgr.Instance.CreateParticle(ParticleType.Fx_hit, body.Transform.Position);
        Send.SendMsg(SendType.PlayerATK, other, Math.Max(1, (int)MathF.Round(Damage * SkillFactor * skillPower)));
    }

    /// <summary>The ring under his feet tells when he is rested; it is yellow while he totters.</summary>
    private void ShowBreath()
    {
        if (breathRing != null) breathRing.Color = Color.Lerp(Tottering, Color.Lerp(Breathless, Rested, Breath * Breath), controller!.Figure.Balance);
    }
}

/// <summary>On the player's fighter: his trails, and what his skills reach.</summary>
public sealed class SkillProxy : Component
{
    private static readonly Color Glow = Color.Rgb(0xFFE97A);

    /// <summary>Those of the double.</summary>
    public List<TriggerSkill> skillList = [];

    /// <summary>Behind the gloves.</summary>
    public List<TrailRenderer> boxEffectList = [];

    /// <summary>Shown while nobody can hurt him.</summary>
    public SceneObject? EffectStrong;

    private MeshRenderer[] skinList = [];

    /// <summary>One of them, and no other.</summary>
    public void ShowSkill(int index)
    {
        for (var i = 0; i < skillList.Count; i++) skillList[i].Object.SetActive(i == index);
        ShowBoxEffect();
    }

    public void HideSkill()
    {
        foreach (var skill in skillList) skill.Object.SetActive(false);
    }

    public void ShowBoxEffect()
    {
        foreach (var trail in boxEffectList) trail.IsGrowing = true;
    }

    /// <summary>They fade by themselves.</summary>
    public void HideBoxEffect()
    {
        foreach (var trail in boxEffectList) trail.IsGrowing = false;
    }

    public void ShowSkin(bool isOn)
    {
        foreach (var skin in skinList) skin.Enabled = isOn;
    }

    /// <summary>Makes a body glow that nothing can hurt.</summary>
    public static void Paint(IEnumerable<MeshRenderer> skins)
    {
        foreach (var skin in skins) skin.Values.Set("_Color", Glow);
    }

    public void ShowStrong()
    {
        if (EffectStrong != null) EffectStrong.SetActive(true);
        Paint(skinList);
    }

    protected override void OnCreate() => skinList = Object.GetAllBelow<MeshRenderer>();

    protected override void OnStart()
    {
        HideBoxEffect();
        HideSkill();
    }
}

/// <summary>Some room round the double: whoever enters it is hit.</summary>
public sealed class TriggerSkill : Component, ITriggerHooks
{
    public Action<SceneObject>? TriggerStay;

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        if (World.Layers[other.Object.Layer] is "Default" or Sides.Enemy) TriggerStay?.Invoke(other.Object);
    }
}

/// <summary>Called by the motions of the double.</summary>
public sealed class AnimCallBack : Component
{
    public Action<string>? OnAnimCallBack;

    public void PlayerAnimCallBack(string what) => OnAnimCallBack?.Invoke(what);
}

/// <summary>The double that plays the skills.</summary>
public sealed class PlayerAnimProxy : Component
{
    public List<TriggerSkill> skillList = [];

    /// <summary>Where the fighter stands.</summary>
    public Transform? animTR;

    public Action<SceneObject>? OnTriggerStaty;

    private readonly List<Transform> boxList = [];
    private Action? atkAction, completeAction;

    /// <summary>Where effects of skills begin.</summary>
    public Transform rootRT => Transform;

    public void SetData(float boxSize, string animName, Action atk, Action complete)
    {
        atkAction = atk;
        completeAction = complete;
        Object.SetActive(true);
        Follow();
        foreach (var box in boxList) box.LocalScale = new(boxSize);
        Send.SendMsg(SendType.SkillStart);
        Get<ClipPlayer>()!.Play(animName);
    }

    public void ClearData()
    {
        atkAction = null;
        completeAction = null;
        Object.SetActive(false);
    }

    protected override void OnCreate()
    {
        var animCallBack = Object.GetOrAdd<AnimCallBack>();
        animCallBack.OnAnimCallBack = OnAnimCallBackEvent;
        foreach (var name in new[] { "left hand", "right hand" }) boxList.Add(Transform.FindDeep(name)!);
        foreach (var skill in skillList)
        {
            skill.TriggerStay = OnTriggerStayEvent;
            skill.Object.SetActive(false);
        }
    }

    protected override void OnUpdate() => Follow();

    private void Follow()
    {
        if (animTR != null) Transform.SetPose(animTR.Position, animTR.Rotation);
    }

    private void OnTriggerStayEvent(SceneObject other) => OnTriggerStaty?.Invoke(other);

    private void OnAnimCallBackEvent(string what)
    {
        if (what == "ATK") atkAction?.Invoke();
        if (what != "Complete") return;
        completeAction.Tell();
        Send.SendMsg(SendType.SkillComplete);
    }
}
