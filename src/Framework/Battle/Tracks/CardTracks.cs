/*
 * Changes the look of cards while clips run: their tint, grayness and dissolve. In each frame a
 * behaviour turns the time of its clip into a share, reads its curve there and writes the result
 * to the card of its node; without a card it does nothing. They end differently: tint and grayness
 * settle on the end of their curve, while a dissolve can go back to 0. PlayableColorBehaviour
 * finds its card through a reference in the clip instead of the track. The two components at the
 * end need no track: one passes a colour on to sprite pieces, the other writes stored numbers into
 * a material.
 */
using Zuz.Battle;

/// <summary>Tints a card.</summary>
[NotPatchable]
public class SpriteColorTrack : NodeTrack, ISegmentTrack
{
    public TrackBindingStamp bindingStamp;
    public int mask = -1;
    public int segment;

    public int Segment => segment;

    protected override void HandOver(TimelinePlayer player)
    {
        base.HandOver(player);
        // The mask of the track replaces that of each clip, so a value set on a clip alone does
        // not last. It has to arrive before Prepare passes it to the behaviour.
        foreach (var clip in Own<SpriteColorClip>()) clip.mask = mask;
    }
}

[NotPatchable]
public class SpriteColorClip : NodeClip<SpriteColorBehaviour>
{
    public int mask = -1;

    public override ClipCaps clipCaps => ClipCaps.Blending;

    protected override void Prepare(SpriteColorBehaviour behaviour, PlayableGraph graph)
    {
        base.Prepare(behaviour, graph);
        behaviour.mask = mask;
    }
}

/// <summary>Moves one value of a card along a curve.</summary>
[Stored]
[NotPatchable]
public abstract class CardBehaviour : NodeBehaviour
{
    /// <summary>
    /// Looked up at each use, so a node that gets another card during the clip has the new one
    /// changed from then on.
    /// </summary>
    protected Card? Card => node == null || node.card == null ? null : node.card;

    /// <summary>
    /// 0.5 seconds into a clip of 2 give 0.25. A clip without length counts as finished, which also
    /// avoids dividing by zero.
    /// </summary>
    protected static float ShareOf(Playable playable) => playable.Duration > 0 ? playable.Time / playable.Duration : 1;

    /// <summary>Not while somebody looks at single moments.</summary>
    protected static bool HasEnded(FrameInfo frame) => !frame.IsEvaluation && frame.Delta != 0;
}

[Stored]
[NotPatchable]
public class SpriteColorBehaviour : CardBehaviour
{
    public Color sourceColor = Color.White;
    public Color destColor = Color.White.Fade(0);
    public Curve curve = Curve.Flat((0, 0), (1, 1));
    [NotStored] public int mask = -1;

    public override void OnProcess(Playable playable, FrameInfo frame, EngineObject? bound) => Show(ShareOf(playable));

    public override void OnPause(Playable playable, FrameInfo frame)
    {
        // The last processed frame may lie short of the end, say at 0.96, so the final colour is
        // set here.
        if (HasEnded(frame)) Cleanup();
    }

    public override void OnGraphStop(Playable playable) => Cleanup();

    /// <summary>
    /// Does not bring back the earlier colour: the card keeps what the curve gives at 1, which is
    /// destColor with the default curve. This also holds for a skill that is cut short.
    /// </summary>
    public void Cleanup() => Show(1);

    private void Show(float share)
    {
        // A curve may swing past its ends; 1.2 counts as 1, so the colour stays between the two.
        if (Card is { IsDestroyed: false } card)
            card.SetSpriteColor(Color.Lerp(sourceColor, destColor, Math.Clamp(curve.At(share), 0, 1)), mask);
    }
}

/// <summary>Takes the colours out of a card.</summary>
[NotPatchable]
public class GraynessTrack : NodeTrack;

[NotPatchable]
public class GraynessClip : SkillClip<GraynessBehaviour>;

[Stored]
[NotPatchable]
public class GraynessBehaviour : CardBehaviour
{
    public Curve curve = Curve.Flat((0, 0), (1, 1));

    public override void OnProcess(Playable playable, FrameInfo frame, EngineObject? bound)
    {
        // The node is taken from the track's binding in the first processed frame. Until then, or
        // if something other than an actor's node is bound, there is no card and nothing changes.
        if (node == null) node = bound as BattleActorNode;
        UpdateGrayScale(ShareOf(playable));
    }

    public override void OnPause(Playable playable, FrameInfo frame)
    {
        if (HasEnded(frame)) UpdateGrayScale(1);
    }

    public override void OnGraphStop(Playable playable) => UpdateGrayScale(1);

    public void UpdateGrayScale(float normalized)
    {
        if (Card is not { IsDestroyed: false } card) return;
        // Goes to the card as the curve gives it, without the clamping that the tint has.
        var grayness = curve.At(normalized);
        card.SetGrayness(grayness);
        // A card alone shows only when it is grey all over, and on the way there nobody would see anything.
        if (grayness > 0) card.EnableKeyword(Zuz.Battle.Card.GrayKeyword, Zuz.Battle.Card.GraySwitch);
    }
}

/// <summary>Eats holes into a card.</summary>
[NotPatchable]
public class CardDissolveTrack : NodeTrack;

[NotPatchable]
public class CardDissolveClip : NodeClip<CardDissolveBehaviour>;

[Stored]
[NotPatchable]
public class CardDissolveBehaviour : CardBehaviour
{
    public Curve dissolve = Curve.Flat((0, 0), (1, 1));
    /// <summary>
    /// If false, the card keeps its last dissolve after the skill.
    /// </summary>
    public bool autoReset = true;

    public override void OnPlay(Playable playable, FrameInfo frame)
    {
        if (Card is { IsDestroyed: false } card) card.MarkResetting(CardResetting.CardDisslove);
    }

    public override void OnProcess(Playable playable, FrameInfo frame, EngineObject? bound)
    {
        if (Card is { IsDestroyed: false } card) card.SetDissolve(dissolve.At(ShareOf(playable)));
    }

    /// <summary>
    /// The end of the clip alone resets nothing; the holes stay until the whole graph stops.
    /// </summary>
    public override void OnGraphStop(Playable playable)
    {
        if (autoReset && Card is { IsDestroyed: false } card) card.SetDissolve(0);
    }
}

/// <summary>Tints a card that the clip names itself.</summary>
[NotPatchable]
public class PlayableColorAsset : SkillClip<PlayableColorBehaviour>
{
    public ExposedReference card;

    /// <summary>
    /// A reference that leads to anything but a SceneObject becomes null, and the behaviour then
    /// tints nothing.
    /// </summary>
    protected override void Prepare(PlayableColorBehaviour behaviour, PlayableGraph graph) =>
        behaviour.go = card.Resolve(graph) as SceneObject;
}

[Stored]
[NotPatchable]
public class PlayableColorBehaviour : PlayableBehaviour
{
    public Color sourceColor = Color.White;
    public Color destColor = Color.White.Fade(0);
    public Curve curve = Curve.Flat((0, 0), (1, 1));
    [NotStored] public SceneObject? go;

    private Card? card;

    /// <summary>
    /// Looked up once for the whole run, unlike the card of a CardBehaviour.
    /// </summary>
    public override void OnGraphStart(Playable playable) => card = go == null ? null : go.Get<Card>();

    public override void OnPrepare(Playable playable, FrameInfo frame)
    {
        if (card == null) return;
        // Nothing is written when the clip ends, so the card keeps the colour of the last prepared
        // frame.
        var share = Math.Clamp(curve.At(playable.Duration > 0 ? playable.Time / playable.Duration : 1), 0, 1);
        card.SetSpriteColor(Color.Lerp(sourceColor, destColor, share), -1);
    }
}

/// <summary>Gives the pieces of a figure a colour that clips can move.</summary>
[NotPatchable]
public class CardAnimationHelper : Component
{
    public Color color = Color.White;
    [NotStored] public Card? card;
    [NotStored] public SpriteMesh[] sprites = [];

    protected override void OnCreate()
    {
        card = Get<Card>();
        // With a card on the same object the list stays empty, and OnUpdate then changes nothing.
        if (card == null) sprites = Object.GetAllBelow<SpriteMesh>(true);
    }

    protected override void OnUpdate()
    {
        // Written in each update, so a colour that other code gives to one of these pieces does
        // not last.
        foreach (var sprite in sprites)
            if (sprite != null) sprite.Color = color;
    }
}

/// <summary>Sets numbers of a renderer's material whenever it is switched on.</summary>
[NotPatchable]
public class MaterialPropertyHelper : Component
{
    public List<CustomMaterialProperty.FloatValue> propertySet = [];

    /// <summary>Seen from the next time on that it is switched on.</summary>
    public void SetFloatValue(string name, float value)
    {
        // A known name gets its new value in place, so calls from here do not add a name twice.
        if (propertySet.Find(known => known.propertyName == name) is { } found) found.value = value;
        else propertySet.Add(new(name, value));
    }

    protected override void OnEnable()
    {
        if (Get<Renderer>() is not { } renderer || renderer.OwnMaterial() is not { } material) return;
        // Goes by the order of the list; if a name stands in it twice, the later value holds.
        foreach (var property in propertySet) property.SetValue(material);
    }
}
