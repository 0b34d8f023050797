/*
 * Holds the values that an actor's bars show and moves the bars towards them. SetData only stores
 * the data, and ResetHud lays the bars out from it. After that AnimateHp, AnimateMp and AnimateSp
 * change hp, mp and sp and work out hp_size, mp_size and sp_size, which OnUpdate approaches frame
 * by frame. The direction decides whether these sizes are lengths or shares of a fill. OnCreate
 * has to come first, because it finds the manager through which the style is reached.
 */
namespace Zuz.Battle;

/// <summary>
/// The bars of an actor: health with a rest that runs out behind it, energy, a shield that is measured as health, and the signs of
/// its states. Health jumps at once; all else moves at an even pace.
/// </summary>
public partial class BattleHud : Component
{
    public enum ShowModel
    {
        Unknown,
        Always,

        /// <summary>Only while it blinks.</summary>
        Trigger,
    }

    /// <summary>A graphic that blinks while little health is left.</summary>
    [Stored]
    public struct GraphicShowType
    {
        public ShowModel showModel;
        public Graphic? graphic;
        /// <summary>
        /// Filled in by Blink for the entries of hpBlinkDefSetting: the material to put back
        /// afterwards.
        /// </summary>
        public Material? defMaterial;
        public Material? material;
    }

    /// <summary>
    /// Shows a shield on the scale of the health: behind it, or over it from the other end when both are too long for the bar.
    /// </summary>
    [NotPatchable]
    public class ImageFillHelp(Image image)
    {
        /// <summary>
        /// Above this sum of health and shield the picture is simply filled.
        /// </summary>
        public float animateMaxLimit = 2;
        /// <summary>
        /// The share of health, which is taken off the sum to get the shield's own part once the
        /// sum is over 1.
        /// </summary>
        public float horizontalChangeOriginLimit = 1;
        /// <summary>
        /// Health and shield together, both as shares, so it may be more than 1.
        /// </summary>
        public float fillTarget;
        public float curFillAmount;
        public float fillAmount;
        public float animateSpeed = 1;
        public Image image = image;

        public void SetFillTarget(float target) => fillTarget = target;

        public void SetHorizontalChangeOriginLimit(float originLimit) => horizontalChangeOriginLimit = originLimit;

        public static float UpdateFillAmount(float current, float target, float delta) => Step(current, target, delta);

        public void UpdateFill()
        {
            if (curFillAmount == fillTarget) return;
            curFillAmount = UpdateFillAmount(curFillAmount, fillTarget, animateSpeed * image.Clock.Delta);
            // The amount has already moved, but with another fill method the picture stays
            // untouched and an error is logged at each step until the target is reached.
            if (image.FillMethod != FillMethod.Horizontal)
            {
                Log.Error($"sp do not supported fill method:{image.FillMethod}");
                return;
            }

            if (curFillAmount > 1)
            {
                image.FillOrigin = FillOrigin.Right;
                image.Transform.SetAsLast();
                // With health at 0.75 and a shield of 0.5 the sum is 1.25, so 1.25 - 0.75 = 0.5 is
                // filled from the right, in front of its siblings.
                fillAmount = curFillAmount > animateMaxLimit ? 1 : Math.Clamp(curFillAmount - horizontalChangeOriginLimit, 0, 1);
            }
            else
            {
                // With health at 0.25 and a shield of 0.5 the picture fills 0.75 from the left
                // behind its siblings; the health bar covers the first 0.25 and the rest shows as
                // shield.
                image.FillOrigin = FillOrigin.Left;
                image.Transform.SetAsFirst();
                fillAmount = curFillAmount;
            }

            image.Fill = fillAmount;
        }
    }

    /// <summary>Whoever still stands has at least so much of a bar.</summary>
    private const float LeastShare = 0.01f;

    /// <summary>60 % of 100 are 60, although their last digit says more.</summary>
    private const float Rounding = 0.001f;

    /// <summary>
    /// Factor for incoming health values when the data says isLargeHp: 5000 becomes 5.
    /// </summary>
    private const double Large = 0.001;
    private const float EffectSize = 100;
    private const string BlinkSwitch = "_UseUIBlink", BlinkKeyword = "UI_BLINK";

    private readonly List<Graphic> graphics = [];

    [NotStored] public BattleHudManager? manager;
    public BattleHudData? data;
    public BattleHudStyle.Direction directionOverride;

    /// <summary>Where each bar goes to: a length, or a share where bars are filled.</summary>
    [NotStored] public float hp_size, mp_size, sp_size;

    /// <summary>
    /// The health shown now. AnimateHp moves it without touching data.hp, while ModifyHp and
    /// ModifyMaxHp write both when they change it.
    /// </summary>
    [NotStored] public double hp;
    [NotStored] public float mp, sp;

    /// <summary>Where effects are shown.</summary>
    public Transform? root;

    public Image? hp_bg, hp_di, hp_bar, mp_bg, mp_bar, sp_bg, sp_bar;
    public Text? level;
    public Transform? buffList;

    /// <summary>By actor and state: the sign, and how often it counts.</summary>
    public Dictionary<uint, Dictionary<int, (SceneObject Icon, int Count)>> buffs = [];

    [NotStored] public SceneObject? effect;
    [NotStored] public SceneObject? hpWarningEffect;
    [NotStored] public bool isHpBlinking;
    public List<GraphicShowType> hpBlinkGraphics = [];
    public Dictionary<Graphic, GraphicShowType> hpBlinkDefSetting = [];
    public ImageFillHelp? spFillHelp;
    [NotStored] public bool isSkipResetHud;

    public BattleHudStyle.Direction direction =>
        directionOverride != BattleHudStyle.Direction.Default ? directionOverride : Style == null ? BattleHudStyle.Direction.Horizontal
            : Style.direction;

    /// <summary>
    /// Null without a manager or a style, so each reader needs a fallback or has to stop.
    /// </summary>
    protected BattleHudStyle? Style => manager == null || manager.style == null ? null : manager.style;

    /// <summary>
    /// Only a mark for callers to ask about: ResetHud runs whatever it says, and Clear takes it
    /// back.
    /// </summary>
    public void SetIsSkipResetHud(bool isSkip) => isSkipResetHud = isSkip;

    public bool GetIsSkipResetHud() => isSkipResetHud;

    public void SetData(BattleHudData? data) => this.data = data;

    public bool HasData() => data is not null;

    /// <summary>Shows the data at once.</summary>
    public virtual void ResetHud()
    {
        if (data is null) return;
        hp = data.hp;
        mp = data.mp;
        sp = data.sp;
        if (direction == BattleHudStyle.Direction.Horizontal) ResetHudHorizontal();
        else if (direction == BattleHudStyle.Direction.Vertical) ResetHudVertical();
        else if (direction == BattleHudStyle.Direction.Fill) ResetHudFill();
        if (level != null) UpdateLevel(data.level);
        RefreshMpEffect();
        RefreshHpEffect();
    }

    public void ResetHudHorizontal() => ResetLengths(0);

    public void ResetHudVertical() => ResetLengths(1);

    public void ResetHudFill()
    {
        mp_bar!.Fill = mp / data!.mp_max;
        mp_size = mp_bar.Fill;
        // Must be known before ResetSp, which puts the shield on top of it.
        hp_size = (float)(hp / data.hp_max);
        hp_bar!.Fill = hp_di!.Fill = hp_size;
        ResetSp();
    }

    public void ResetSp()
    {
        if (sp_bar == null || data is null || spFillHelp is null) return;
        // The lower bound of 1 keeps an actor without a shield from dividing by zero.
        sp_size = data.sp / MathF.Max(data.sp_max, 1);
        sp = data.sp;
        // Only the target is set; the shield runs there in OnUpdate, unlike health and energy,
        // which are already in place.
        spFillHelp.SetFillTarget(sp_size + hp_size);
        spFillHelp.SetHorizontalChangeOriginLimit(hp_size);
        UpdateSpActive();
    }

    /// <param name="from">Whose blow it was; like the rest for those who count.</param>
    public virtual void AnimateHp(int deltaHp, uint from, uint caster, int dmg)
    {
        if (data is null) return;
        // Math.Clamp throws if the maximum is below the minimum, so hp_max must not be negative.
        hp = Clamp(hp + Scaled(deltaHp), 0, data.hp_max);
        var share = (float)(hp / data.hp_max);
        // With 1 health of 1000 the share is raised from 0.001 to 0.01; at exactly 0 the bar is
        // empty.
        if (hp > 0) share = MathF.Max(share, LeastShare);
        hp_size = SizeOf(share, hp_bg);
        if (direction == BattleHudStyle.Direction.Fill)
        {
            // Only the front bar jumps. hp_di still stands at the old share and follows in
            // OnUpdate.
            hp_bar!.Fill = hp_size;
            // The shield begins where health ends, so each change of health moves its target as
            // well.
            spFillHelp?.SetFillTarget(hp_size + sp_size);
            spFillHelp?.SetHorizontalChangeOriginLimit(hp_size);
        }
        else if (direction != BattleHudStyle.Direction.Default)
        {
            hp_bar!.Rectangle.SetLength(Axis, hp_size);
        }

        RefreshHpEffect();
    }

    public void ModifyHp(uint caster, double hp)
    {
        if (data is null) return;
        var wanted = Clamp(Scaled(hp), 0, data.hp_max);
        if (wanted == this.hp) return;
        this.hp = data.hp = wanted;
        // A change of 0 works out sizes and effects anew from the hp just set, in whichever class
        // overrides AnimateHp.
        AnimateHp(0, 0, caster, 0);
    }

    public void ModifyMaxHp(uint caster, double maxhp)
    {
        if (data is null) return;
        // At least 1, because hp_max is a divisor for every share of health.
        var wanted = Math.Max(Scaled(maxhp), 1);
        if (wanted == data.hp_max) return;
        data.hp_max = wanted;
        // With 80 of 100, a new maximum of 50 leaves 50 and a full bar, while 200 keeps the 80 and
        // shows 40 %.
        if (wanted < hp) hp = data.hp = wanted;
        AnimateHp(0, 0, caster, 0);
    }

    public static double Clamp(double value, double min, double max) => Math.Clamp(value, min, max);

    public virtual void AnimateMp(int deltaMp)
    {
        if (data is null) return;
        mp += deltaMp;
        if (mp < 0)
        {
            Log.Error($"异常扣除能量，能量为负:{mp}");
            mp = 0;
        }

        // mp itself has no upper limit here; only the share is held at 1, so the bar never grows
        // past its ground.
        if (direction != BattleHudStyle.Direction.Default) mp_size = SizeOf(Math.Clamp(mp / data.mp_max, 0, 1), mp_bg);
        RefreshMpEffect();
    }

    public virtual void AnimateSp(int deltaSp)
    {
        if (data is null) return;
        if (data.sp_max == 0)
        {
            Log.Error("Invalid sp max value");
            return;
        }

        // Counted even without a bar to show it; only the drawing below needs sp_bar.
        sp = Math.Clamp(sp + deltaSp, 0, data.sp_max);
        if (sp_bar == null) return;
        if (direction != BattleHudStyle.Direction.Default) sp_size = SizeOf(sp / data.sp_max, sp_bg);
        if (direction == BattleHudStyle.Direction.Fill) spFillHelp?.SetFillTarget(sp_size + hp_size);
        UpdateSpActive();
    }

    public void UpdateSpActive()
    {
        // Bar and ground take turns: the ground is seen only when no shield is left.
        if (sp_bar != null) sp_bar.Object.SetActive(sp > 0);
        if (sp_bg != null) sp_bg.Object.SetActive(sp <= 0);
    }

    public void UpdateSpFill()
    {
        if (sp_bar != null) spFillHelp?.UpdateFill();
    }

    public float MoveTowards(float current, float target, float delta) => Step(current, target, delta);

    /// <summary>
    /// The step grows with the full width, so a whole bar takes the same time at any size: at speed
    /// 0.5 and width 200 it moves 100 a second.
    /// </summary>
    public void AnimateWidth(Rectangle rect, float fullWidth, float target) =>
        rect.SetLength(0, MoveTowards(rect.Width, target, Pace * fullWidth));

    public void AnimateHeight(Rectangle rect, float fullHeight, float target) =>
        rect.SetLength(1, MoveTowards(rect.Height, target, Pace * fullHeight));

    public void AnimateFill(Image image, float target) => image.Fill = MoveTowards(image.Fill, target, Pace);

    public void SetWidth(Rectangle rect, float width) => rect.SetLength(0, width);

    public void SetHeight(Rectangle rect, float height) => rect.SetLength(1, height);

    public void UpdateLevel(int level) => this.level!.Content = level.ToString();

    /// <summary>For patches.</summary>
    public void UpdateFaction(string faction) { }

    public void SetBarColor(Color color)
    {
        // Reaches every graphic below this object, the signs of states and texts included.
        foreach (var graphic in Graphics) graphic.Color = color;
    }

    public void SetAlpha(float alpha)
    {
        foreach (var graphic in Graphics) graphic.Opacity = alpha;
    }

    public void NotifyDead() => ClearAllBuff();

    public void Clear()
    {
        ClearAllBuff();
        // Has to come before hpBlinkDefSetting is emptied, since Blink(false) takes the materials
        // to restore from there.
        if (isHpBlinking) Blink(false);
        hpBlinkDefSetting.Clear();
        Release(PoolType.MpEffect, ref effect);
        Release(PoolType.HudEffect, ref hpWarningEffect);
        isSkipResetHud = false;
    }

    public virtual void SetScale(Vector3 scale) => Transform.LocalScale = scale;

    protected double Scaled(double value) => data!.isLargeHp ? value * Large : value;

    protected override void OnCreate()
    {
        // Style reads manager, so the search comes before the lines that need the style.
        manager = Object.GetAbove<BattleHudManager>(true);
        if (manager != null) manager.RegisterHud(this);
        if (sp_bar == null || Style is not { IsDestroyed: false } style) return;
        // Made only with both a shield bar and a style; without it ResetSp returns at once and the
        // other callers skip the shield's fill.
        spFillHelp = new(sp_bar) { animateSpeed = style.animatSpeed, animateMaxLimit = style.spAnimateMaxLimit };
    }

    protected override void OnUpdate()
    {
        if (direction == BattleHudStyle.Direction.Fill)
        {
            if (hp_di!.Fill != hp_size) AnimateFill(hp_di, hp_size);
            if (mp_bar!.Fill != mp_size) AnimateFill(mp_bar, mp_size);
            UpdateSpFill();
        }
        else if (direction != BattleHudStyle.Direction.Default)
        {
            Follow(hp_di, hp_bg, hp_size);
            Follow(mp_bar, mp_bg, mp_size);
            Follow(sp_bar, sp_bg, sp_size);
        }
    }

    /// <summary>As they are now; the signs of states come and go.</summary>
    private List<Graphic> Graphics
    {
        get
        {
            // One list serves every call, so its content holds only until the property is read
            // again.
            graphics.Clear();
            Object.CollectBelow(graphics);
            return graphics;
        }
    }

    private int Axis => direction == BattleHudStyle.Direction.Vertical ? 1 : 0;

    private float Pace => (Style == null ? 1 : Style.animatSpeed) * Clock.Delta;

    /// <summary>
    /// Stops at the target instead of passing it, so the comparisons with the target in OnUpdate
    /// come to rest.
    /// </summary>
    private static float Step(float current, float target, float delta) =>
        current > target ? MathF.Max(current - delta, target) : MathF.Min(current + delta, target);

    private void Follow(Image? bar, Image? ground, float target)
    {
        if (bar == null || ground == null || bar.Rectangle.Size[Axis] == target) return;
        if (Axis == 0) AnimateWidth(bar.Rectangle, ground.Rectangle.Width, target);
        else AnimateHeight(bar.Rectangle, ground.Rectangle.Height, target);
    }

    private float SizeOf(float share, Image? ground) =>
        direction is BattleHudStyle.Direction.Horizontal or BattleHudStyle.Direction.Vertical
        ? MathF.Ceiling(share * (ground == null ? 0 : ground.Rectangle.Size[Axis]) - Rounding)
        : share;

    private void ResetLengths(int axis)
    {
        mp_size = Lay(mp_bar, mp_bg, data!.mp / data.mp_max);
        hp_size = Lay(hp_bar, hp_bg, (float)(data.hp / data.hp_max));
        // The rest is laid to the same length, so nothing runs out after a reset.
        Lay(hp_di, hp_bg, (float)(data.hp / data.hp_max));
        if (sp_bar != null) sp_size = Lay(sp_bar, sp_bg, data.sp / MathF.Max(data.sp_max, 1));
        UpdateSpActive();

        float Lay(Image? bar, Image? ground, float share)
        {
            if (bar == null || ground == null) return 0;
            // The ground gives the full length; the length returned is the one the bar really has,
            // so OnUpdate finds nothing to move.
            bar.Rectangle.SetLength(axis, ground.Rectangle.Size[axis] * share);
            return bar.Rectangle.Size[axis];
        }
    }
}
