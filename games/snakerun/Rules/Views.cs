/*
 * Shows the run to the player: the camera trails a target, signs on the road fade with the fog,
 * snake parts swap materials, and a bar weighs points against a price. The level feeds the camera
 * and the InGameUI bar, while the fading signs and the fog circle read the camera by themselves in
 * OnLateUpdate. The camera needs SetFollowInfo before it moves at all, and InitScoreInfo has to
 * set the price before points are shown against it.
 */
using static SnakeRunner.GameDefine;

namespace SnakeRunner;

/// <summary>Stays at the same place beside what it follows.</summary>
public sealed class CameraFollow : Component
{
    private Transform? mFollowTrans;
    private Vector3 mFollowOffset;
    /// <summary>
    /// Until SetFollowInfo gives a target, neither ApplyImmediatly nor OnLateUpdate moves the
    /// camera.
    /// </summary>
    private Quaternion mFollowRot = Quaternion.Identity;

    [NotStored] public bool IsEnable;

    public void SetFollowInfo(Transform target, Vector3 offset, Vector3 angle)
    {
        mFollowTrans = target;
        mFollowOffset = offset;
        mFollowRot = Rotation.FromEuler(angle);
    }

    /// <summary>
    /// Jumps to the goal at once and does not ask IsEnable, so a new start shows no flight back
    /// from where the last run ended.
    /// </summary>
    public void ApplyImmediatly()
    {
        if (mFollowTrans != null)
        {
            Transform.Position = mFollowTrans.Position + mFollowOffset;
            Transform.Rotation = mFollowRot;
        }
    }

    protected override void OnLateUpdate()
    {
        if (!IsEnable || mFollowTrans == null) return;
        // Place and turn approach their goals with different shares, 5 and 1, so a new offset and
        // a new angle are not reached in step.
        Transform.Position = Vector3.Lerp(Transform.Position, mFollowTrans.Position + mFollowOffset, Clock.Share(5));
        Transform.Rotation = Quaternion.Slerp(Transform.Rotation, mFollowRot, Clock.Share(1));
    }
}

/// <inheritdoc/>
public sealed class CameraAdapter : JumpCameraAdapter;

/// <summary>Numbers and panels on the road vanish in the fog as what they stand on does.</summary>
public sealed class CanvasGroupAlphaByCameraDis : Component
{
    /// <summary>A text of another colour is laid out anew: not in each frame.</summary>
    private const float Steps = 12;

    private CanvasGroup? panel;
    private TextRenderer? number;

    protected override void OnCreate()
    {
        panel = Get<CanvasGroup>();
        number = Get<TextRenderer>();
    }

    protected override void OnLateUpdate()
    {
        var fog = World.Drawing.Surroundings;
        // Without linear fog there are no start and end to measure by, and the opacity stays as it
        // was.
        if (fog.Fog != FogKind.Linear) return;
        var distance = Vector3.Distance(World.MainCamera!.Transform.Position, Transform.Position);
        // With fog from 10 to 30, a distance of 15 gives (30 - 15) / 20 = 0.75; nearer than 10 is
        // held at 1 and beyond 30 at 0.
        var share = Math.Clamp((fog.FogEnd - distance) / (fog.FogEnd - fog.FogStart), 0, 1);
        if (panel != null) panel.Opacity = share;
        if (number != null) number.Color = number.Color with { A = MathF.Round(share * Steps) / Steps };
    }
}

/// <summary>Gives a part of a snake other materials while it blinks.</summary>
public sealed class MatsSwitch : Component
{
    public List<MatsItem> mMatsList = [];

    public MeshRenderer Renderer => Get<MeshRenderer>()!;

    public void SetMats(ESnakeColor color, bool isBlink)
    {
        // A colour without an entry leaves the present materials as they are.
        if (mMatsList.Find(one => one.color == color) is not { } item) return;
        Renderer.Materials.Clear();
        Renderer.Materials.AddRange(isBlink ? item.blinkMats : item.normalMats);
    }

    [Stored]
    public sealed class MatsItem
    {
        public ESnakeColor color;
        public Material[] normalMats = [], blinkMats = [];
    }
}

/// <summary>The points on their way to the price of the pillars.</summary>
public sealed class InGameUI : Component
{
    /// <summary>
    /// The price starts at 1 so that the division in UpdateScoreUI holds before InitScoreInfo.
    /// </summary>
    private int mCurScore, mTargetScore = 1;
    private Tween? growing;

    public Text mLevelTxt = null!;

    /// <summary>Asks for a finger.</summary>
    public CanvasGroup mGuide1Group = null!;

    public Rectangle mScoreProTrans = null!, mScoreMaskTrans = null!, mScoreSnakeTrans = null!;

    public static InGameUI? Instance => Only<InGameUI>.Instance;

    public void InitUI(int levelId) => mLevelTxt.Content = $"{levelId}";

    public void InitScoreInfo(int score)
    {
        mCurScore = 0;
        mTargetScore = score;
        UpdateScoreUI(true);
    }

    public void UpdateCurScore(int score)
    {
        mCurScore = score;
        UpdateScoreUI(false);
    }

    public void UpdateScoreUI(bool isForce)
    {
        // A bar 200 wide with 30 of 100 points is filled to 60; 150 points stop at 200.
        var width = MathF.Min(mScoreProTrans.Width * mCurScore / mTargetScore, mScoreProTrans.Width);
        // The running tween is brought to its end first, because the next one reads its starting
        // width from the mask.
        growing?.Finish();
        if (isForce) Show(width);
        else growing = this.Animate(() => mScoreMaskTrans.Width, Show, width, 0.1f);
    }

    public void StartBattle() => mGuide1Group.SetGroupVisible(true);

    public void OnTouchEvent()
    {
        if (mGuide1Group.Opacity > 0.5f) mGuide1Group.SetGroupVisible(false);
    }

    public void PlayVictoryEffect() { }

    /// <summary>
    /// LevelBehaviour and WorldManager use Instance without a null check, so this must have run
    /// before a battle is set up.
    /// </summary>
    protected override void OnCreate() => Only<InGameUI>.Instance = this;

    protected override void OnDisable() => this.KillTweens();

    private void Show(float width)
    {
        mScoreMaskTrans.SetLength(0, width);
        // The little snake rides on the filled end, set back by a third of its own width.
        mScoreSnakeTrans.AnchoredPosition =
            mScoreSnakeTrans.AnchoredPosition with { X = mScoreMaskTrans.AnchoredPosition.X + width - mScoreSnakeTrans.Width / 3 };
    }
}

/// <summary>A level with an air of its own.</summary>
public sealed class WaterBehaviour : Component
{
    public Color mFogColor;

    protected override void OnCreate() => World.Drawing.Surroundings.FogColor = mFogColor;
}

/// <summary>Stays below the camera.</summary>
public sealed class CircleFogBehaviour : Component
{
    protected override void OnLateUpdate()
    {
        var eye = WorldManager.Instance!.WorldCamera.Transform.Position;
        Transform.Position = Transform.Position with { X = eye.X, Z = eye.Z };
    }
}
