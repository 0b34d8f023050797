/*
 * Treats the many renderers of a hero's picture as one thing. Initialize walks the objects below
 * the card, sorts the renderers by kind and has materials made for them, kept by layer in
 * materials; the setters then work on those lists or materials, mostly narrowed by a layer mask.
 * Whoever changes the card for a while calls MarkResetting first, and Reset undoes what was
 * marked. Sorting offsets are kept apart from that in sortingOffset and have their own way back.
 * Clear destroys the materials when the card goes.
 */
namespace Zuz.Battle;

/// <summary>What was done to a card, and must be undone before another battle uses it.</summary>
[Flags]
public enum CardResetting
{
    AnimationSpeed = 1,
    CardColor = 2,
    CardDisslove = 4,
    Grayness = 8,
    SortingLayer = 16,
}

/// <summary>
/// The picture of a hero. It knows all parts that can be seen and gives them materials of their own, so that it can be masked, tinted,
/// greyed and sorted as a whole.
/// </summary>
public class Card : Component
{
    /// <summary>Parts by kind, as they are found on the way down.</summary>
    [NotPatchable]
    private sealed class CollectContext(bool processed)
    {
        public readonly List<SpriteMesh> spriteMeshes = [];
        public readonly List<SpriteRenderer> sprites = [];
        public readonly List<Emitter> particleSystems = [];
        public readonly List<MeshRenderer> meshes = [];
        public readonly List<Renderer> skinnedMesh = [];
        public readonly List<MeshCombiner> combiners = [];

        /// <summary>
        /// Takes a place before its children, so parts stand in the lists in the order of the tree.
        /// </summary>
        public void Traverse(SceneObject place)
        {
            CollectComponents(place);
            foreach (var child in place.Transform) Traverse(child.Object);
        }

        public void CollectComponents(SceneObject place)
        {
            // Remembers a mesh until all components of the place are known, since a SpriteMesh may
            // come after it. In processed art it stays null, because meshes are added at once.
            MeshRenderer? plain = null;
            var hasPiece = false;
            foreach (var part in place.Components)
            {
                // The first kind that fits wins, so a part lands in one list only. Renderers of
                // other kinds count only in processed art; elsewhere they are passed over.
                if (part is SpriteMesh piece) (hasPiece, _) = (true, Add(spriteMeshes, piece));
                else if (part is SpriteRenderer sprite) sprites.Add(sprite);
                else if (part is Emitter emitter) particleSystems.Add(emitter);
                else if (part is MeshCombiner combiner) combiners.Add(combiner);
                else if (part is MeshRenderer mesh && processed) meshes.Add(mesh);
                else if (part is MeshRenderer candidate) plain = candidate;
                else if (part is Renderer other and not Canvas && processed) skinnedMesh.Add(other);
            }

            // A piece moves the mesh beside it by itself.
            if (!hasPiece && plain != null) meshes.Add(plain);
        }

        /// <summary>
        /// The result is always true, which lets the caller store the piece and set its mark in one
        /// assignment.
        /// </summary>
        private static bool Add<T>(List<T> list, T item)
        {
            list.Add(item);
            return true;
        }
    }

    internal const string GrayKeyword = "GRAY_ON", GraySwitch = "_EnableGray";

    private const string DissolveKeyword = "DISSOLVE_ON", DissolveSwitch = "_UseDissolve";
    /// <summary>
    /// All 32 bits of -1 are set, so every layer is in this mask.
    /// </summary>
    private const int AllLayers = -1;

    [NotStored] public SpriteMesh[] spriteMeshes = [];
    [NotStored] public Emitter[] particleSystems = [];
    [NotStored] public Renderer[] particles = [];
    [NotStored] public SpriteRenderer[] sprites = [];
    [NotStored] public MeshRenderer[] meshes = [];

    /// <summary>Renderers of other kinds, such as bending bodies, ribbons and letters.</summary>
    [NotStored] public Renderer[] skinnedMeshes = [];

    [NotStored] public CardConfig? config;
    [NotStored] public Animator? animator;
    [NotStored] public MeshCombiner[] combiners = [];

    /// <summary>Its own materials by the layer of what they are on.</summary>
    public Dictionary<int, List<Material>> materials = [];

    /// <summary>The art needs no looking after: every renderer in it counts.</summary>
    public bool isOffline;

    /// <summary>
    /// What is at present added to the orders of the renderers. Change it only through
    /// SetupSortingOrderOffset, or the next shift starts from a wrong value.
    /// </summary>
    [NotStored] public int sortingOffset;

    /// <summary>Another card that stands for this one just now.</summary>
    [NotStored] public Card? avatar;

    /// <summary>
    /// Gathered by MarkResetting, used up by Reset. Changes that nobody marked stay.
    /// </summary>
    [NotStored] public CardResetting resetFlag;

    /// <summary>How clear each of the sprites was before anybody faded it.</summary>
    private float[] opacities = [];

    /// <summary>
    /// Keeps FindParts from running Initialize a second time, which would make materials again.
    /// </summary>
    private bool hasParts;

    /// <summary>Finds its parts anew.</summary>
    public void Initialize()
    {
        hasParts = true;
        materials.Clear();
        config = Get<CardConfig>();
        if (config == null) Log.Warn($"{Name} has no CardConfig.", this);
        var found = new CollectContext(isOffline);
        found.Traverse(Object);
        spriteMeshes = [.. found.spriteMeshes];
        sprites = [.. found.sprites];
        // Belongs to sprites index by index, and Reset relies on that. It is read here, before a
        // fade, or the faded value would count as the normal one.
        opacities = [.. sprites.Select(sprite => sprite.Color.A)];
        meshes = [.. found.meshes];
        particleSystems = [.. found.particleSystems];
        // The same emitters once more, as plain renderers for the methods that handle groups.
        particles = [.. found.particleSystems];
        skinnedMeshes = [.. found.skinnedMesh];
        combiners = [.. found.combiners];
        animator = Object.GetBelow<Animator>(true);
        // Fills the lists by layer, one kind after the other. Combiners get no materials here,
        // though sorting and layers include them.
        CardUtility.InstantiateMaterial(spriteMeshes, ref materials);
        CardUtility.InstantiateMaterial(particles, ref materials);
        CardUtility.InstantiateMaterial(meshes, ref materials);
        CardUtility.InstantiateMaterial(sprites, ref materials);
        CardUtility.InstantiateMaterial(skinnedMeshes, ref materials);
    }

    /// <summary>
    /// The card owns these materials and has to destroy them itself. Afterwards the setters that go
    /// through materials find nothing to change.
    /// </summary>
    public void Clear()
    {
        foreach (var list in materials.Values)
            foreach (var material in list) material.Destroy();
        materials.Clear();
    }

    /// <summary>Lays the picture into a box and hangs it below whatever the box belongs to.</summary>
    public void SetupTransform(Bounds box, Transform? space)
    {
        // Both errors are logged before leaving, so that a call lacking both names both. Nothing
        // has been moved by then.
        if (config == null) Log.Error("Config is null name:" + Name);
        if (space == null) Log.Error("space is null");
        if (config == null || space == null) return;
        // The box is measured in the world, the scale counts below space: a box 4 wide, a space
        // scaled by 2 and a picture 1 wide give 4 / 2 / 1 = 2.
        var byWidth = box.Size.X / space.WorldScale.X / config.size.X;
        var byHeight = box.Size.Y / space.WorldScale.Y / config.size.Y;
        var aligment = config.aligment;
        // Auto and unknown values choose so that the picture covers the box. A box of 4 by 2 is
        // wider in shape than a picture of 1 by 2, so HeadFit scales by width to 4 by 8; a box of
        // 2 by 4 with a picture of 2 by 2 gets FitHead and 4 by 4.
        if (aligment == CardConfig.Alignment.Auto || !Enum.IsDefined(aligment))
            aligment = box.Size.X / box.Size.Y > config.size.X / config.size.Y ? CardConfig.Alignment.HeadFit
                : CardConfig.Alignment.FitHead;
        // One scale for all directions, so the picture is not distorted: names that end in Fit
        // follow the width, those that begin with it the height.
        var scale = aligment
            is CardConfig.Alignment.UpperFit or CardConfig.Alignment.MiddleFit or CardConfig.Alignment.LowerFit
                or CardConfig.Alignment.HeadFit
            ? byWidth : byHeight;
        // The head cases mix two results: HeadFit takes X from here and Y from the head, FitHead
        // the other way round.
        var upperRight = CardUtility.GetOffsetUpperRight(box, config, scale, space);
        var place = aligment switch
        {
            CardConfig.Alignment.UpperFit or CardConfig.Alignment.FitRight => upperRight,
            CardConfig.Alignment.MiddleFit or CardConfig.Alignment.FitCenter =>
                CardUtility.GetOffsetMiddleCenter(box, config, scale, space),
            CardConfig.Alignment.LowerFit or CardConfig.Alignment.FitLeft => CardUtility.GetOffsetLowerLeft(box, config, scale, space),
            CardConfig.Alignment.HeadFit => upperRight with { Y = CardUtility.GetOffsetHeadCenterFixed(box, config, scale, space).Y },
            _ => upperRight with { X = CardUtility.GetOffsetHeadCenterFixed(box, config, scale, space).X },
        };
        // The parent comes first, as place and scale are meant relative to it.
        Transform.SetParent(space, keepPose: false);
        Transform.LocalPosition = new(place, 0);
        Transform.LocalScale = new(scale);
    }

    public int GetSortingOrderRange()
    {
        GetSortingOrderRange(out var min, out var max);
        // Orders from 3 to 7 give 5. If no renderer changed the limits, the sum wraps round to 2
        // without an exception, whatever the overflow setting.
        return unchecked(max - min + 1);
    }

    public void GetSortingOrderRange(out int min, out int max)
    {
        // Starts with the limits reversed, so that the first order found replaces both. Combiners
        // are not asked, though an offset shifts them too.
        min = int.MaxValue;
        max = int.MinValue;
        CardUtility.GetMaxMinSortingOrder(spriteMeshes, ref min, ref max);
        CardUtility.GetMaxMinSortingOrder(particles, ref min, ref max);
        CardUtility.GetMaxMinSortingOrder(meshes, ref min, ref max);
        CardUtility.GetMaxMinSortingOrder(sprites, ref min, ref max);
        CardUtility.GetMaxMinSortingOrder(skinnedMeshes, ref min, ref max);
    }

    /// <summary>Takes the place of an earlier offset.</summary>
    public void SetupSortingOrderOffset(int offset)
    {
        // Shifts by the difference only: going from 10 to 25 adds 15, and setting 25 again adds
        // nothing.
        ShiftOrders(offset - sortingOffset);
        sortingOffset = offset;
    }

    public void RevertSortingOrderOffset() => SetupSortingOrderOffset(0);

    public void SetupSortingLayerID(int layerID)
    {
        foreach (var group in Groups) CardUtility.SetupSortingLayerID(group, layerID);
    }

    public void SetupSortingLayerName(string name)
    {
        // An unknown name gives a negative index; it is logged and the parts keep their layer.
        var layer = World.Drawing.SortingLayers.IndexOf(name);
        if (layer < 0) Log.Error($"There is no sorting layer '{name}'.", this);
        else SetupSortingLayerID(layer);
    }

    /// <summary>Parts on these layers are only seen where the stencil holds the bit; all others everywhere.</summary>
    public void SetupStencil(int stencilID, int layerMask)
    {
        foreach (var (layer, list) in materials)
        {
            // The shift binds before the mask: mask 5 holds layers 0 and 2. All other layers are
            // cleared, so nothing remains of an earlier call with another mask.
            if ((layerMask & 1 << layer) != 0) CardUtility.SetupStencil(list, stencilID);
            else CardUtility.ClearStencil(list);
        }
    }

    public void SetupLayer(int layerMask)
    {
        CardUtility.SetupLayerForSpriteMesh(spriteMeshes, layerMask);
        foreach (var group in PlainGroups) CardUtility.SetupLayer(group, layerMask);
    }

    public void SetLayerActive(bool active, int layerMask)
    {
        CardUtility.SetLayerActiveForSpriteMesh(spriteMeshes, layerMask, active);
        foreach (var group in PlainGroups) CardUtility.SetLayerActive(group, layerMask, active);
    }

    public void SetBackgroudActive(bool enable) => SetLayerActive(enable, World.Layers.Mask("BattleActorModelBg"));

    /// <param name="grayness">It shows from 1 on; below that only after <see cref="EnableKeyword"/>.</param>
    public void SetGrayness(float grayness)
    {
        foreach (var list in materials.Values)
            foreach (var material in list) material.Values.Set("_Grayness", grayness);
        // Only exactly 1 switches the keyword on; 0.5 sets the value but switches it off. For a
        // partial grey, EnableKeyword or MarkResetting must therefore come after this call.
        SetKeyword(GrayKeyword, GraySwitch, grayness == 1);
    }

    /// <summary>
    /// Sprites and particles keep their colour. Pieces have a colour of their own; meshes and the
    /// other renderers are coloured through their materials.
    /// </summary>
    public void SetSpriteColor(Color color, int layerMask)
    {
        foreach (var piece in spriteMeshes)
            if (piece != null && CardUtility.IsOn(piece, layerMask)) piece.Color = color;
        Paint(meshes, layerMask, color, false);
        Paint(skinnedMeshes, layerMask, color, false);
    }

    public void SetSpriteAlpha(float alpha, int layerMask)
    {
        foreach (var piece in spriteMeshes)
            if (piece != null && CardUtility.IsOn(piece, layerMask)) piece.Color = piece.Color.Fade(alpha);
        foreach (var sprite in sprites)
            if (sprite != null && CardUtility.IsOn(sprite, layerMask)) sprite.Color = sprite.Color.Fade(alpha);
        // Only carries the opacity; Paint reads nothing but its alpha when told to leave the hue
        // alone.
        var opacity = Color.White.Fade(alpha);
        Paint(meshes, layerMask, opacity, true);
        Paint(skinnedMeshes, layerMask, opacity, true);
    }

    public void EnableKeyword(string keyword, string property) => SetKeyword(keyword, property, true);

    public void DisableKeyword(string keyword, string property) => SetKeyword(keyword, property, false);

    /// <summary>
    /// Sets the amount only. The keyword that goes with it is switched on by MarkResetting.
    /// </summary>
    public void SetDissolve(float dissolve)
    {
        foreach (var list in materials.Values)
            foreach (var material in list) material.Values.Set("_SliceAmount", dissolve);
    }

    public void SetDissolveSeed(Vector4 seed)
    {
        foreach (var list in materials.Values)
            foreach (var material in list) material.Values.Set("_BurnSeed", seed);
    }

    /// <summary>Where its effects come from, in the world or as some place sees it.</summary>
    public Vector3 GetShifaPoint(Transform? space) => LocalToSpace(config == null ? default : config.shifaPoint, space);

    public Vector3 GetShoujiPoint(Transform? space) => LocalToSpace(config == null ? default : config.shoujiPoint, space);

    public Vector2 GetAnchorPoint(Transform? space)
    {
        var point = LocalToSpace(config == null ? default : config.anchor, space);
        return new(point.X, point.Y);
    }

    /// <summary>
    /// Goes from the card through the world into the given space; null stops at the world. Without
    /// a config the points above start from the card's own origin.
    /// </summary>
    public Vector3 LocalToSpace(Vector2 point, Transform? space)
    {
        var world = Transform.ToWorld(new(point, 0));
        return space == null ? world : space.ToLocal(world);
    }

    /// <summary>
    /// Follows the chain to its last card: if A has avatar B and B has C, all three give C. The
    /// chain must not lead back to itself, or this does not end.
    /// </summary>
    public Card GetAvatarCard()
    {
        var card = this;
        while (card.avatar != null) card = card.avatar;
        return card;
    }

    /// <summary>Says that something is about to change, and lets it be seen.</summary>
    public void MarkResetting(CardResetting flag)
    {
        // Expects one flag at a time. Several joined together would be remembered for Reset but
        // would switch on no keyword.
        if (flag == CardResetting.Grayness) EnableKeyword(GrayKeyword, GraySwitch);
        if (flag == CardResetting.CardDisslove) EnableKeyword(DissolveKeyword, DissolveSwitch);
        resetFlag |= flag;
    }

    public void Reset()
    {
        if (resetFlag.HasFlag(CardResetting.AnimationSpeed) && animator != null) animator.Speed = 1;
        if (resetFlag.HasFlag(CardResetting.CardColor))
        {
            SetSpriteColor(Color.White, AllLayers);
            // SetSpriteColor leaves sprites out, so they get back the opacity that Initialize
            // noted.
            for (var i = 0; i < sprites.Length; i++)
                if (sprites[i] != null) sprites[i].Color = sprites[i].Color.Fade(opacities[i]);
        }

        if (resetFlag.HasFlag(CardResetting.CardDisslove))
        {
            SetDissolve(0);
            DisableKeyword(DissolveKeyword, DissolveSwitch);
        }

        // A grayness of 0 also switches the keyword off, as it is not 1.
        if (resetFlag.HasFlag(CardResetting.Grayness)) SetGrayness(0);
        // Must come before the flags are emptied, since it looks for its own among them.
        ResetSortingLayer();
        resetFlag = 0;
    }

    public void ResetSortingLayer()
    {
        if (!resetFlag.HasFlag(CardResetting.SortingLayer)) return;
        SetupSortingLayerName("Default");
        // Removes only its own flag, so that a later Reset still undoes the others.
        resetFlag &= ~CardResetting.SortingLayer;
    }

    /// <summary>Scripts also put a hero into a window that has not been seen yet.</summary>
    internal void FindParts()
    {
        if (!hasParts) Initialize();
    }

    protected override void OnCreate() => FindParts();

    protected override void OnDestroy() => Clear();

    /// <summary>
    /// Built at each access from the present arrays, so it follows a new Initialize. Sprite meshes
    /// are missing because layers are set for them by methods of their own.
    /// </summary>
    private IEnumerable<IEnumerable<Renderer>> PlainGroups => [particles, meshes, sprites, combiners, skinnedMeshes];

    private IEnumerable<IEnumerable<Renderer>> Groups => [spriteMeshes, .. PlainGroups];

    private void ShiftOrders(int by)
    {
        if (by == 0) return;
        foreach (var group in Groups) CardUtility.SetupSortingOrderOffset(group, by);
    }

    private void SetKeyword(string keyword, string property, bool on)
    {
        foreach (var list in materials.Values)
            foreach (var material in list)
            {
                // Property and keyword are set together, so that a material does not say one thing
                // in its values and another in its keywords.
                material.Values.Set(property, on ? 1f : 0f);
                material.SetKeyword(keyword, on);
            }
    }

    private static void Paint(Renderer[] renderers, int layerMask, Color color, bool onlyOpacity)
    {
        foreach (var renderer in renderers)
        {
            if (renderer == null || !CardUtility.IsOn(renderer, layerMask)) continue;
            // Goes by the renderer's materials, not by the lists of the card, as the mask is
            // tested for each renderer.
            foreach (var material in renderer.Materials)
                if (material != null) material.Color = onlyOpacity ? material.Color.Fade(color.A) : color;
        }
    }
}
