/*
 * Puts speech bubbles and hero sheets on the stage and decides what a tap on it means. Spoken
 * lines are instantiated, enter themselves in dynamicBubbles and destroy themselves at their end;
 * the sheet comes from a pool, and there is one at a time, held in introductionBubble with its
 * hero in actorNode. Static bubbles are part of the stage: OnCreate assigns them to nodes by name,
 * LayoutLoaded asks for their texts. OnStart registers OnClick, which goes on with the open sheet,
 * opens another or closes it.
 */
using Zuz.Base;

namespace Zuz.Battle;

/// <summary>Beside which corner of a card there is room for a bubble.</summary>
[Flags]
public enum BubbleStyle
{
    /// <summary>
    /// Each corner is a bit of its own, so one bubble can serve several: 4 | 8 fits both bottom
    /// corners.
    /// </summary>
    TopLeft = 1,
    TopRight = 2,
    BottomLeft = 4,
    BottomRight = 8,
}

/// <summary>The bubbles that there are.</summary>
public class BattleTalkingBubbleCollection : Asset
{
    public List<SceneObject> bubbles = [];
    public List<SceneObject> introductionBubbles = [];

    /// <summary>The signs of the factions, from number 1 on.</summary>
    public List<Sprite> camps = [];

    /// <summary>
    /// Scratch list, emptied at each selection, so that choosing a bubble needs no new list.
    /// </summary>
    private readonly List<SceneObject> temp = [];

    /// <summary>
    /// A bubble qualifies if it shares at least one corner with the flag: for flag 4, a bubble with
    /// 4 | 8 does and one with 1 | 2 does not. Without a random source the first that fits is
    /// taken; if none fits, the result is null and Show makes nothing.
    /// </summary>
    public SceneObject? SelectTalkingBubble(int styleFlag, BattleRandom? random)
    {
        temp.Clear();
        foreach (var bubble in bubbles)
            if (bubble.Get<BattleTalkingBubble>() is { } talking && ((int)talking.style & styleFlag) != 0) temp.Add(bubble);
        return temp.Count == 0 ? null : temp[random?.Range(0, temp.Count) ?? 0];
    }

    /// <summary>
    /// Takes the first that fits, so the order of the list decides.
    /// </summary>
    public SceneObject? SelectIntroductionBubble(int styleFlag) =>
        introductionBubbles.Find(bubble => bubble.Get<BattleIntroductionBubble>() is { } introduction
            && ((int)introduction.style & styleFlag) != 0);

    /// <summary>
    /// Camp 1 is the sign at index 0; 0, negative numbers and those beyond the list give null.
    /// </summary>
    public Sprite? GetSpriteByCampID(int campID) => campID >= 1 && campID <= camps.Count ? camps[campID - 1] : null;
}

/// <summary>How bubbles come and go, over seconds.</summary>
public class BattleTalkingBubbleStyle : Asset
{
    public Curve scale = Curve.Constant(1);
    public Curve alpha = Curve.Constant(1);
}

/// <summary>What heroes say, and who they are when one taps them.</summary>
public class BattleTalkingBubbleManager : BattleComponent
{
    public BattleTalkingBubbleStyle? style;
    public BattleTalkingBubbleCollection? collection;
    public List<BattleStaticBubble> staticBubbles = [];
    [NotStored] public List<BattleTalkingBubble> dynamicBubbles = [];
    public Dictionary<BattleActorNode, List<BattleStaticBubble>> staticBubbleIndex = [];
    [NotStored] public SceneObject? introductionBubble;

    /// <summary>Who is introduced just now.</summary>
    [NotStored] public BattleActorNode? actorNode;

    /// <summary>
    /// Set when a battle ends and taken back when one begins; in between OnClick leaves taps to
    /// others.
    /// </summary>
    [NotStored] public bool ignoreClick;

    public void Show(SceneObject? prefab, string? text, Vector3 position)
    {
        // On a hidden stage nobody hears it, and it would hang there for good when that comes back.
        if (prefab == null || string.IsNullOrEmpty(text) || !Object.IsActive) return;
        var made = World.Instantiate(prefab, Transform);
        made.SetActive(true);
        Place(made, position);
        if (made.Get<BattleTalkingBubble>() is not { } bubble) return;
        // Must come before Show, as the bubble's routine enters itself in this manager's list and
        // takes its curves from it.
        bubble.manager = this;
        bubble.Show(text);
    }

    /// <summary>
    /// The random source is the player's own; without a player the first fitting bubble is shown.
    /// </summary>
    public void Show(BattleActorNode? node, string? text)
    {
        if (collection == null || node == null || node.card == null) return;
        var random = hub == null || hub.player == null ? null : hub.player.random;
        Show(collection.SelectTalkingBubble((int)node.bubbleStyle, random), text, PlaceOf(node));
    }

    public void Show(SceneObject? prefab, BattleBubbleData data, Vector3 position, int state, string tip)
    {
        // The old sheet goes back to the pool even if there is no new one. This also clears
        // actorNode, so a caller may set it only afterwards.
        DestroyBattleIntroductionBubble();
        if (prefab == null) return;
        introductionBubble = GameObjectPool.GetPrefabPoolGameObject(prefab, PoolType.IntroductionBubble, Transform, false);
        if (introductionBubble == null) return;
        introductionBubble.SetActive(true);
        Place(introductionBubble, position);
        if (introductionBubble.Get<BattleIntroductionBubble>() is not { } bubble) return;
        // SetData looks up the camp sign and the font size through the manager, so this comes
        // first.
        bubble.manager = this;
        bubble.SetData(data, state, tip);
    }

    /// <summary>The same hero again goes on to what he says.</summary>
    public void Show(BattleActorNode node, int state, string tip)
    {
        if (node.role is not { } role || role.IsDead())
        {
            DestroyBattleIntroductionBubble();
        }
        else if (node == actorNode)
        {
            if (introductionBubble != null && introductionBubble.Get<BattleIntroductionBubble>() is { } bubble) bubble.SwitchState();
        }
        else if (collection != null && node.card != null && role.bubbleData.valid
            && collection.SelectIntroductionBubble((int)node.bubbleStyle) is { } prefab)
        {
            Show(prefab, role.bubbleData, PlaceOf(node), state, tip);
            // Set after Show, which clears it. From now on a tap on the same hero goes on with the
            // sheet and does not open it anew.
            actorNode = node;
        }
    }

    public void ShowInLocalization(BattleActorNode node, int state, string tip) => Show(node, state, tip);

    public void DestroyBattleIntroductionBubble()
    {
        if (introductionBubble != null)
        {
            // Resets before releasing, so that the pool holds the sheet with its default sizes and
            // without a state or manager.
            if (introductionBubble.Get<BattleIntroductionBubble>() is { } bubble) bubble.Reset();
            GameObjectPool.ReleasePrefabPoolGameObject(PoolType.IntroductionBubble, introductionBubble);
        }

        introductionBubble = null;
        actorNode = null;
    }

    public void SetStaticBubbleActive(BattleActorNode node, bool active)
    {
        // A node without static bubbles is no error; nothing happens.
        foreach (var bubble in staticBubbleIndex.GetValueOrDefault(node) ?? []) bubble.Object.SetActive(active);
    }

    /// <summary>
    /// Returns true if the sheet or a node took the tap, even when that node has nothing to show.
    /// The sheet is tested first, then the node under the point; a tap beside both closes the sheet
    /// and returns false.
    /// </summary>
    public bool OnClick(Vector2 position)
    {
        if (ignoreClick || hub == null || hub.battleCamera == null || hub.actorManager == null) return false;
        // As long as the cards fly, a sheet would stay where its hero was.
        if (hub.player != null && hub.player.GetPlayingEpisode() is EpisodeLudus) return false;
        if (introductionBubble != null && introductionBubble.Get<BattleIntroductionBubble>() is { bubbleFrame: { IsDestroyed: false } frame } sheet
            && frame.ContainsScreenPoint(position, hub.battleCamera))
        {
            // It lies over other heroes, who are not meant.
            sheet.onClick();
            return true;
        }

        var point = hub.battleCamera.ScreenToWorld(new(position, hub.battleCamera.Near));
        var node = hub.actorManager.GetNodeAtPosition(new(point.X, point.Y));
        if (node == null)
        {
            DestroyBattleIntroductionBubble();
            return false;
        }

        Show(node, (int)BattleIntroductionBubble.BubbleState.STATE_INTRADUCTION, "");
        return true;
    }

    public override void LayoutLoaded()
    {
        foreach (var bubble in staticBubbles)
        {
            // Stays null if no listener answers, and then the bubble hides itself.
            string? text = null;
            BattleEvent.OnRequireBubbleText.Tell(listener => text = listener(bubble.bubbleId));
            bubble.Show(text);
        }
    }

    public override void InitializeAfterLoad()
    {
        // Nobody stands on a node without a card, so its bubbles must not speak.
        foreach (var node in staticBubbleIndex.Keys)
            if (node.card == null) SetStaticBubbleActive(node, false);
    }

    public override void Clear()
    {
        foreach (var bubble in dynamicBubbles)
            if (bubble != null) bubble.Object.Destroy();
        dynamicBubbles.Clear();
        DestroyBattleIntroductionBubble();
    }

    public override void NotifyDead(Role role)
    {
        if (role.node != null) SetStaticBubbleActive(role.node, false);
    }

    public override void Reset()
    {
        // An empty one would only cover the stage.
        foreach (var bubble in staticBubbles) bubble.Object.SetActive(bubble.HasText);
    }

    public override void NotifyBattleBegin() => ignoreClick = false;

    /// <summary>From now on nobody could tap a sheet away, and what comes next wants to be seen.</summary>
    public override void NotifyBattleEnd()
    {
        // The order of the two does not matter to each other, but both are needed: Clear removes
        // what is open, and the flag keeps taps from opening more.
        ignoreClick = true;
        Clear();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        if (hub == null) return;
        if (Get<CanvasScaler>() is { } scaler) hub.scalers.Add(scaler);
        var nodes = hub.actorManager == null ? [] : hub.actorManager.nodeList;
        // Names must have exactly one underscore with a number after it that is an index into the
        // nodes; "My_Word_3" splits into three pieces and is passed over. Such a bubble still gets
        // its text but is not hidden with any hero.
        foreach (var bubble in staticBubbles)
        {
            // "Word_3" belongs to the fourth node.
            if (bubble.Name.Split('_') is not [_, var number] || !int.TryParse(number, out var index) || index < 0 || index >= nodes.Count)
                continue;
            if (nodes[index] is not { IsDestroyed: false } node) continue;
            // Several bubbles may belong to one node, so they share a list.
            if (!staticBubbleIndex.TryGetValue(node, out var own)) staticBubbleIndex[node] = own = [];
            own.Add(bubble);
        }
    }

    protected override void OnStart()
    {
        if (hub != null && hub.input != null) hub.input.RegisterOnClickHandler(OnClick);
    }

    /// <summary>
    /// In world space, as no other space is given. The node must have a card; both callers check
    /// that before.
    /// </summary>
    private static Vector3 PlaceOf(BattleActorNode node) => new(node.card!.GetAnchorPoint(null), 0);

    private void Place(SceneObject bubble, Vector3 position)
    {
        bubble.Transform.SetParent(Transform, keepPose: false);
        // It comes out of a pool, wherever it was there.
        bubble.Transform.SetLocalPose(Vector3.Zero, Quaternion.Identity, Vector3.One);
        // Has to follow the neutral pose above, which would otherwise undo the placement.
        if (hub != null && bubble.Transform is Rectangle placed) placed.PutOver(position, hub.battleCamera);
    }
}
