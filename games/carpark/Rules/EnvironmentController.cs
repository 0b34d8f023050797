/*
 * Places and scales the land, borders, roads and parking strips of the lot from the width and
 * height of a level. Layout works out the targets; Init writes them at once, while
 * NewLevelTransition moves the same parts there with tweens. The parking marks are shown or hidden
 * through a blend value on a material which OnCreate copies, so OnCreate must have run before the
 * methods that lay out or blend. After a win, ShowWinPanel starts a count that CollectCoin carries
 * on coin by coin, until the buttons appear or the next level begins by itself.
 */
using System.Collections;

namespace Curbline;

using Curbline.Gourdle;

/// <summary>The lot with the roads and the land round it, laid out for the size of a level.</summary>
public sealed class EnvironmentController : Component
{
    private const float MoveSeconds = 0.5f;

    public Transform topEnvironment = null!;
    public Transform rightEnvironment = null!;
    public Transform bottomEnvironment = null!;
    public Transform leftEnvironment = null!;

    public Transform leftBorder = null!;
    public Transform topBorder = null!;
    public Transform rightBorder = null!;
    public Transform bottomBorder = null!;

    public Transform topRoad = null!;
    public Transform rightRoad = null!;
    public Transform bottomRoad = null!;

    /// <summary>
    /// GetFinishPosition picks one of these by the road a car is on.
    /// </summary>
    public Transform leftOutRoadEndPoint = null!;
    public Transform bottomRoadEndPoint = null!;
    public Transform rightRoadEndPoint = null!;
    public Transform topRoadEndPoint = null!;

    public Transform bottomParking = null!;
    public Transform middleParking = null!;
    public Transform topParking = null!;

    /// <summary>Knows "_Tiling", and "_BlendCoef": 1 hides the marks of the parking spaces.</summary>
    public Material parkingPatternMaterial = null!;

    public float blendDuration = 0.5f;
    public Collider? coinsGatherTrigger;

    /// <summary>The coins of a win go on to the next level by themselves.</summary>
    public bool additionalCoinsAnimation;

    /// <summary>
    /// Set by ShowWinPanel. The first is the target of the count and the sum that CollectCoins
    /// pays; the second is how many coins have arrived.
    /// </summary>
    private int winAmountOfCoins;
    private int collectedAmount;

    public EnvironmentWinPanel EnvironmentWinPanel { get; private set; } = null!;

    public EnvironmentStartPanel EnvironmentStartPanel { get; private set; } = null!;

    /// <param name="clear">Without marks, under the title.</param>
    public void Init(Level level, bool clear)
    {
        foreach (var (part, place, size) in Layout(level.Size.x, level.Size.y, 0.04f))
        {
            part.LocalPosition = place;
            // Parts without a size in the layout keep the scale they have.
            if (size is { } scale) part.LocalScale = scale;
        }

        SetTiling(level);
        if (clear) EnvironmentStartPanel.Init(level);
        parkingPatternMaterial.Values.Set("_BlendCoef", clear ? 1 : 0);
    }

    /// <summary>As another environment is laid out, which it replaces.</summary>
    public void Init(EnvironmentController refference)
    {
        // Zip pairs the parts by their place in the Parts array, so both sides must list them in
        // the same order. Rotation stays this environment's own.
        foreach (var (own, other) in Parts.Zip(refference.Parts)) own.SetLocalPose(other.LocalPosition, own.LocalRotation, other.LocalScale);
        foreach (var value in new[] { "_Tiling", "_BlendCoef" })
            parkingPatternMaterial.Values.Set(value, refference.parkingPatternMaterial.Values.Get(value));
        EnvironmentStartPanel.Init(refference.EnvironmentStartPanel);
    }

    /// <summary>
    /// Uses a slightly larger overlap than Init, 0.05 instead of 0.04. The moves take MoveSeconds,
    /// but the tiling jumps at once, just as the marks begin to blend in from hidden.
    /// </summary>
    public void NewLevelTransition(Level level)
    {
        foreach (var (part, place, size) in Layout(level.Size.x, level.Size.y, 0.05f))
        {
            part.DOLocalMove(place, MoveSeconds).SetEasing(Ease.Type.SineInOut);
            if (size is { } scale) part.DOScale(scale, MoveSeconds).SetEasing(Ease.Type.SineInOut);
        }

        SetTiling(level);
        StartRoutine(BlendCoroutine(1, 0));
    }

    /// <summary>Play begins.</summary>
    public void FirstTap()
    {
        // Title and marks get the same duration, so one is gone when the other is fully there.
        EnvironmentStartPanel.FadeOut(blendDuration);
        StartRoutine(BlendCoroutine(1, 0));
    }

    public void BlendToClear() => StartRoutine(BlendCoroutine(0, 1));

    /// <summary>
    /// Compares by identity; a road that is none of the three named ones, or null, leads to the end
    /// point on the left.
    /// </summary>
    public Vector3 GetFinishPosition(Transform roadTransform) => (
        roadTransform == bottomRoad ? bottomRoadEndPoint
        : roadTransform == rightRoad ? rightRoadEndPoint
        : roadTransform == topRoad ? topRoadEndPoint
        : leftOutRoadEndPoint).Position;

    public void DisableTop() => topEnvironment.Object.SetActive(false);

    public void EnableTop() => topEnvironment.Object.SetActive(true);

    public void DisableAll()
    {
        DisableTop();
        SwitchSides(false);
    }

    public void EnableBottomLeftAndRight() => SwitchSides(true);

    public void ShowStartPanel() => EnvironmentStartPanel.ShowStartPanel();

    public void ShowWinPanel(Level level, int amountOfCoins)
    {
        UITouchHandler.Enabled = false;
        // Reset at each win, so whoever wants the coins to lead on by themselves must set it after
        // this call.
        additionalCoinsAnimation = false;
        collectedAmount = 0;
        winAmountOfCoins = amountOfCoins;
        EnvironmentWinPanel.Show(level);
        if (coinsGatherTrigger != null)
        {
            // Read only after Show has activated and sized the canvas, because the gathering point
            // is where the coin image then stands.
            coinsGatherTrigger.Transform.Position = EnvironmentWinPanel.CoinGatherPoint;
            coinsGatherTrigger.Object.SetActive(true);
        }

        // With a rain of coins, CollectCoin does the counting and shows the buttons. Without one,
        // the full amount and the buttons appear at once.
        if (CoinsRain.RainCoins(amountOfCoins)) return;
        EnvironmentWinPanel.SetCoinsAmount(amountOfCoins);
        EnvironmentWinPanel.ShowButtons();
    }

    /// <summary>One coin has arrived.</summary>
    public void CollectCoin()
    {
        collectedAmount++;
        // The pitch climbs with the share collected: of 60 coins the 30th sounds at 1.0 and the
        // last at 1.25.
        GameAudioController.PlayFinalCoinCollect(0.75f + 0.5f * collectedAmount / winAmountOfCoins);
        EnvironmentWinPanel.BounceCoin();
        EnvironmentWinPanel.SetCoinsAmount(collectedAmount);
        // Only the coin that completes the amount goes on from here, so the buttons or the next
        // level come once.
        if (collectedAmount != winAmountOfCoins) return;
        if (!additionalCoinsAnimation)
        {
            EnvironmentWinPanel.ShowButtons();
            return;
        }

        UITouchHandler.Enabled = true;
        GetX3Click();
    }

    /// <summary>And on to the next level.</summary>
    public void GetX3Click()
    {
        // Cars would take it for a road.
        if (coinsGatherTrigger != null) coinsGatherTrigger.Object.SetActive(false);
        CollectCoins();
        GameController.NextLevel(withTransition: true);
    }

    public void CollectCoins() => GameController.CollectCoins(winAmountOfCoins);

    protected override void OnCreate()
    {
        EnvironmentWinPanel = Get<EnvironmentWinPanel>()!;
        EnvironmentStartPanel = Get<EnvironmentStartPanel>()!;
        // Each environment fades its own marks.
        var shared = parkingPatternMaterial;
        // From here on the field means the copy. Only renderers that still use the shared material
        // are switched, so other materials below the strips stay.
        parkingPatternMaterial = (Material)shared.Copy();
        foreach (var strip in new[] { bottomParking, middleParking, topParking })
            foreach (var renderer in strip.Object.GetAllBelow<MeshRenderer>())
                if (renderer.Material == shared) renderer.Material = parkingPatternMaterial;
    }

    /// <summary>
    /// The parts that Init copies from another environment. Whatever Layout places must be listed
    /// here too, or a replacement would leave it where it was.
    /// </summary>
    private Transform[] Parts =>
    [
        topEnvironment, rightEnvironment, bottomEnvironment, leftBorder, rightBorder, topBorder, bottomBorder,
        topRoad, rightRoad, bottomRoad, bottomParking, middleParking, topParking,
    ];

    /// <param name="overlap">How far the middle of a shallow lot reaches into its ends.</param>
    private IEnumerable<(Transform Part, Vector3 Place, Vector3? Size)> Layout(float width, float height, float overlap)
    {
        // A cell lies between the land and the road, and a quarter of one between the road and the lot.
        const float road = 5, edge = 0.25f, corner = 1.5f, strip = 5;
        yield return (topEnvironment, new(0, 0, height + road), null);
        yield return (rightEnvironment, new(width + road, 0, height), null);
        yield return (bottomEnvironment, new(width, 0, -road), null);

        // Borders keep their own distance from the lot and are only centred along it, 1.5 shorter
        // than the side.
        yield return (leftBorder, leftBorder.LocalPosition with { Y = 0, Z = height / 2 }, new(height - corner, 1, 1));
        yield return (rightBorder, rightBorder.LocalPosition with { Y = 0, Z = height / 2 }, new(height - corner, 1, 1));
        yield return (topBorder, topBorder.LocalPosition with { X = width / 2, Y = 0 }, new(width - corner, 1, 1));
        yield return (bottomBorder, bottomBorder.LocalPosition with { Y = 0, Z = width / 2 }, new(width - corner, 1, 1));

        yield return (topRoad, new(-edge, 0, height + edge), null);
        yield return (rightRoad, new(width + edge, 0, height + edge), null);
        yield return (bottomRoad, new(width + edge, 0, -edge), null);

        // The middle fills the gap between the end strips. At height 12 they begin at 4.75 and
        // 7.25, so the gap is 2.5 and the depth 2.54 with an overlap of 0.04. Below height 10
        // there is no room, and only the overlap is left.
        var depth = height >= 2 * strip ? height - 2 * (strip - edge) + overlap : overlap;
        yield return (bottomParking, new(width + edge, 0, strip - edge), new(width + 2 * edge, 1, strip));
        yield return (middleParking, new(-edge, 0.01f, 4.73f), new(width + 2 * edge, 1, depth));
        yield return (topParking, new(-edge, 0, height - strip + edge), new(width + 2 * edge, 1, strip));
    }

    private void SwitchSides(bool on)
    {
        foreach (var side in new[] { bottomEnvironment, leftEnvironment, rightEnvironment }) side.Object.SetActive(on);
    }

    /// <summary>
    /// The pattern repeats once for every three cells of width: a lot 6 wide gets 2.
    /// </summary>
    private void SetTiling(Level level) => parkingPatternMaterial.Values.Set("_Tiling", new Vector4(level.Size.x / 3, 1, 0, 0));

    private IEnumerator BlendCoroutine(float initial, float final)
    {
        // Time starts at one frame's delta, so the first step already changes something. With a
        // duration of zero the loop is skipped and nothing is divided by it.
        for (var time = Clock.Delta; time < blendDuration; time += Clock.Delta)
        {
            // From 1 to 0 over 0.5 seconds, after 0.125 seconds: 1 + 0.25 * -1 = 0.75.
            parkingPatternMaterial.Values.Set("_BlendCoef", initial + time / blendDuration * (final - initial));
            yield return null;
        }

        // The loop stops short of the end, so the exact final value is set here.
        parkingPatternMaterial.Values.Set("_BlendCoef", final);
    }
}
