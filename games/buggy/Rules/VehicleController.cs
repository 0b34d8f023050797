/*
 * Shows the parts of a runner by switching ready-made child models on and off. Player calls it
 * after each change of parts, and each call ends in Show, which keeps partDict in step with what
 * is visible. The questions whether the runner can go on water or snow are answered from that same
 * table. New bodies, engines and wheels slide in from beside their resting place, and both wheel
 * slots are rolled in each late update. Names in the lists, the dictionary keys and the children
 * of the Transform have to match.
 */
namespace PartsRace;

/// <summary>Shows what a runner holds. All models are there from the start, hidden.</summary>
public sealed class VehicleController : Component
{
    /// <summary>
    /// Scales of the figure, smaller when it sits in a body.
    /// </summary>
    private const float OnFoot = 150, Seated = 120;

    /// <summary>So high he sits, on the scale of the vehicle.</summary>
    private const float Seat = 0.6f;

    /// <summary>
    /// Wheels fill two slots, so these names stand in the table in place of the "Wheel" of
    /// partNames.
    /// </summary>
    private const string Front = "WheelFront", Back = "WheelBack", BodySlot = "Body";

    /// <summary>For each level of parts.</summary>
    public List<string> vehicleNames = ["Wooden", "Steel", "Carbon", "Water", "Snow"];

    /// <summary>For each kind.</summary>
    public List<string> partNames = ["Frame", "Wheel", "Engine", "Body", "Propeller", "Skis", "Tracks", "Plough"];

    /// <summary>
    /// The visible model of each slot, or null for none. OnCreate puts in all keys, and reading an
    /// unknown one throws.
    /// </summary>
    private readonly Dictionary<string, Transform?> partDict = [];
    /// <summary>
    /// Where a model rests, noted at its first slide.
    /// </summary>
    private readonly Dictionary<Transform, Vector3> places = [];
    private Transform? arrow, role;
    private Tween? bodyTweener;

    [field: NotStored] public Player MovePlayer { get; set; } = null!;

    /// <param name="isFrontWheel">That one is new.</param>
    public void OnRenderVehicle(Collectable pickUp, List<PartStaticItem> wheels, bool isFrontWheel)
    {
        if (arrow != null) arrow.Object.SetActive(false);
        var part = pickUp.StaticItem;
        if (part.Kind == CollectableType.Body) OnCollectBody(pickUp);
        else if (part.Kind == CollectableType.Wheels) RenderWheel(wheels, isFrontWheel);
        else
        {
            // Types and levels count from 1: type 3 at level 2 is the "Engine" below "Steel". If
            // no such model exists, the slot is left empty.
            var name = partNames[part.Type - 1];
            var model = Show(name, Group(part.Lv)?.Find(name));
            if (part.Kind == CollectableType.Engine && model != null) SlideIn(model, new(0, 0, 5), 0.5f);
        }
    }

    public void OnCollectBody(Collectable pickUp)
    {
        // Goes first, because painting and sliding both work on the model that this puts into the
        // body slot. "Bodies" therefore needs a child with the name of the part.
        AddBodyByName(pickUp.PartName);
        var shown = pickUp.Object.GetBelow<MeshRenderer>(true);
        var paint = shown == null ? null : shown.Materials.Find(static material => material != null && material.Name.Contains("car_"));
        if (paint != null) ChangeBodyColor(paint);
        bodyTweener?.Finish();
        bodyTweener = SlideIn(partDict[BodySlot]!, new(0, 5, 0), 0.5f);
        Sit(true);
    }

    public void AddBodyByName(string name)
    {
        var bodies = Transform.Find("Bodies")!;
        bodies.Object.SetActive(true);
        Show(BodySlot, bodies.Find(name));
    }

    /// <summary>
    /// Without a body this does nothing. Otherwise it replaces the materials whose name contains
    /// "Body_Color" and leaves others, such as glass, alone.
    /// </summary>
    public void ChangeBodyColor(Material material)
    {
        var body = partDict[BodySlot];
        if (body == null || body.Object.GetBelow<MeshRenderer>() is not { } shown) return;
        for (var i = 0; i < shown.Materials.Count; i++)
        {
            var own = shown.Materials[i];
            if (own == null || !own.Name.Contains("Body_Color")) continue;
            // A copy is taken because it is renamed on the next line. It needs that name, or the
            // next change of colour would no longer find it.
            shown.Materials[i] = (Material)material.Copy();
            shown.Materials[i]!.Name = "Body_Color";
        }
    }

    /// <summary>
    /// Show leaves null behind when the skis are lost, so the table alone gives the answer.
    /// </summary>
    public bool IsCanUpWater() => partDict["Skis"] != null;

    public bool IsCanUpSnow() => partDict["Tracks"] != null;

    public void OnDropParts(List<PartStaticItem> parts)
    {
        foreach (var part in parts)
        {
            // Wheels go from the back first. When two are dropped in one list, the first empties
            // the back slot, and the second then finds it empty and takes the front.
            Show(part.Kind != CollectableType.Wheels ? partNames[part.Type - 1] : partDict[Back] != null ? Back : Front, null);
            if (part.Kind == CollectableType.Body) Sit(false);
        }
    }

    public void OnDelWater()
    {
        Show("Skis", null);
        Show("Propeller", null);
    }

    public void OnDelSnow()
    {
        Show("Tracks", null);
        Show("Plough", null);
    }

    protected override void OnCreate()
    {
        // "Wheel" is left out here, and its two slots follow below. Any new name in partNames gets
        // its key by itself.
        foreach (var name in partNames)
            if (name != "Wheel") partDict[name] = null;
        partDict[Front] = partDict[Back] = null;
        arrow = Transform.Find("Arrow");
        role = Transform.Find("Figure");
        if (arrow != null) arrow.Object.SetActive(true);
    }

    protected override void OnLateUpdate()
    {
        // The wheels keep rolling behind the finish, as the runner does.
        if (GameManager.Instance!.State != GameState.Playing && !MovePlayer.HasArrived) return;
        Roll(partDict[Front]);
        Roll(partDict[Back]);
    }

    private void Roll(Transform? wheels)
    {
        if (wheels != null) wheels.Rotate(Vector3.UnitX, MovePlayer.MoveSpeed);
    }

    /// <summary>
    /// Level 1 is "Wooden". The group is switched on as well, since a child below a hidden parent
    /// would not be seen.
    /// </summary>
    private Transform? Group(int level)
    {
        var group = Transform.Find(vehicleNames[level - 1]);
        if (group != null) group.Object.SetActive(true);
        return group;
    }

    /// <summary>
    /// Null as the model empties the slot. The old one is hidden before the new one is shown, so a
    /// model that replaces itself stays visible; the other way round it would vanish.
    /// </summary>
    private Transform? Show(string slot, Transform? model)
    {
        if (partDict[slot] is var old && old != null) old.Object.SetActive(false);
        if (model != null) model.Object.SetActive(true);
        return partDict[slot] = model;
    }

    /// <summary>
    /// The first of the list is the front wheel, the second the back one. Both are shown anew, but
    /// only the one that has just changed slides in.
    /// </summary>
    private void RenderWheel(List<PartStaticItem> wheels, bool isFrontWheel)
    {
        for (var i = 0; i < wheels.Count; i++)
        {
            var name = i == 0 ? Front : Back;
            var model = Show(name, Group(wheels[i].Lv)?.Find(name));
            if (model == null || (i == 0) != isFrontWheel) continue;
            // The left wheel comes from half a unit on one side, the right one from the other.
            foreach (var wheel in model) SlideIn(wheel, new(wheel.Name switch { "LeftWheel" => -0.5f, "RightWheel" => 0.5f, _ => 0 }, 0, 0), 1);
        }
    }

    private void Sit(bool isSeated)
    {
        if (role == null) return;
        role.LocalScale = new(isSeated ? Seated : OnFoot);
        role.LocalPosition = role.LocalPosition with { Y = isSeated ? Seat : 0 };
    }

    private Tween SlideIn(Transform model, Vector3 from, float seconds)
    {
        // It may still be on its way from the last time.
        if (!places.TryGetValue(model, out var place)) places[model] = place = model.LocalPosition;
        // Two tweens at once would pull the model to and fro, so an earlier one is stopped before
        // it is set aside.
        model.KillTweens();
        model.LocalPosition = place + from;
        return model.LocalMoveTo(place, seconds);
    }
}
