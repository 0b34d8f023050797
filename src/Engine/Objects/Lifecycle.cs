/*
 * Brings components to life, switches them on and off, and ends them, by comparing the flags in
 * State with what their objects now say. Entering and refreshing go through Spread, which works
 * out who is active and gathers the components concerned, and Settle, which calls them. Destroying
 * goes through Collect and EndAll instead, and then Bury marks the tree as gone. Flags are set or
 * cleared before the callback they stand for, so a callback that comes back in here finds the new
 * state and does not repeat the step.
 */
namespace Engine;

/// <summary>
/// Calls components when their state changes. A callback may change anything: every step compares what is with what should be,
/// so nobody is called twice, too late or after its end.
/// </summary>
internal static class Lifecycle
{
    /// <summary>How often something may still be made in a tree while it goes down.</summary>
    private const int MostLate = 10;

    /// <summary>Brings a tree that lived in no world to life.</summary>
    public static void Enter(World world, SceneObject root)
    {
        // The whole tree gets its world before any callback runs, so a component can reach World
        // through any other one in it.
        if (root.World is null) SetWorld(world, root);
        Refresh(world, root);
    }

    /// <summary>Follows a changed switch or parent.</summary>
    public static void Refresh(World world, SceneObject root)
    {
        var touched = world.BorrowList();
        // A root without a parent counts as having an active one. Routines that Spread halts are
        // ended only after Settle has made its callbacks.
        Spread(world, root, root.Transform.Parent is not { } parent || parent.Object.IsActive, touched);
        Settle(world, touched);
        world.Routines.EndHalted();
        world.ReturnList(touched);
    }

    public static void Refresh(World world, Component component)
    {
        var touched = world.BorrowList();
        if (!component.Shape.IsQuiet) touched.Add(component);
        Settle(world, touched);
        world.ReturnList(touched);
    }

    public static void Destroy(SceneObject root)
    {
        // IsCleaning stays set, so a callback that destroys the same root again returns here.
        if (root.IsDestroyed || root.IsCleaning) return;
        root.IsCleaning = true;
        if (root.World is not { } world)
        {
            root.Transform.LeaveParent();
            Bury(root);
            return;
        }

        // Callbacks may add to the tree while it goes down: repeat until nothing new is found.
        var dying = world.BorrowList();
        // Collect appends only newcomers, and from marks where they begin. If the first round
        // finds 3, EndAll takes 0 to 2; if their callbacks add one more, the second round starts
        // at 3 and takes just that one. The loop ends when a round finds none.
        for (var (from, round) = (0, 1); Collect(root, dying); from = dying.Count, round++)
        {
            // Some make another one of themselves whenever they go, which would never end: now those stay asleep.
            if (round == MostLate) PutToSleep(root);
            EndAll(world, dying, from);
        }

        // Parents are left only after the callbacks, which can therefore still look up the tree.
        root.Transform.LeaveParent();
        Bury(root);
        world.Routines.EndHalted();
        world.ReturnList(dying);
    }

    public static void Destroy(Component component)
    {
        if (component.IsDestroyed || component.State.HasFlag(Component.States.Destroying)) return;
        if (ReferenceEquals(component.Object.Transform, component))
        {
            Log.Error($"{component} goes only with its object.");
            return;
        }

        End(component);
    }

    /// <summary>Ends one component and takes it off its object.</summary>
    public static void End(Component component)
    {
        component.State |= Component.States.Destroying;
        var world = component.Object.World;
        if (world is not null)
        {
            var dying = world.BorrowList();
            dying.Add(component);
            EndAll(world, dying, 0);
            world.ReturnList(dying);
        }

        // Removal and IsDestroyed come after the callbacks, so in OnDisable and OnDestroy the
        // component still has its object and does not equal null. StopAll comes last to catch
        // routines that OnDestroy began.
        component.Object.Remove(component);
        component.IsDestroyed = true;
        world?.Routines.StopAll(component);
    }

    private static void SetWorld(World world, SceneObject place)
    {
        place.World = world;
        foreach (var child in place.Transform) SetWorld(world, child.Object);
    }

    private static void Spread(World world, SceneObject place, bool isParentActive, List<Component> touched)
    {
        var active = isParentActive && place.IsSelfActive && !place.IsCleaning;
        // Where the outcome stays the same, nothing below can change either, so the walk stops. A
        // child switched on under an inactive parent, for example, remains inactive.
        if (place.IsActive == active) return;
        place.IsActive = active;
        foreach (var component in place.Components)
        {
            if (!component.Shape.IsQuiet) touched.Add(component);
            if (!active) world.Routines.Halt(component, isHidden: true);
        }

        foreach (var child in place.Transform) Spread(world, child.Object, active, touched);
    }

    /// <summary>
    /// Three passes: all that must go off, then creation, then enabling, so each OnEnable finds the
    /// touched components created. Conditions are read again right before each call because an
    /// earlier callback may have changed them. A disabled component on an active object is created
    /// but not enabled.
    /// </summary>
    private static void Settle(World world, List<Component> touched)
    {
        if (touched.Count == 0) return;
        using var _ = world.Use();
        var isSorted = true;
        foreach (var component in touched)
        {
            isSorted &= component.Shape.Order == 0;
            if (component.State.HasFlag(Component.States.Enabled) && !component.IsActive) TurnOff(world, component);
        }

        if (!isSorted) SortByOrder(touched);
        foreach (var component in touched)
            if ((component.State & (Component.States.Created | Component.States.Destroying)) == 0 && component.Object.IsActive)
                Create(world, component);
        foreach (var component in touched)
            if ((component.State & (Component.States.Enabled | Component.States.Destroying)) == 0 && component.IsActive)
                TurnOn(world, component);
    }

    private static void SortByOrder(List<Component> list)
    {
        // OrderBy is stable, unlike List.Sort: orders 0, -5, 0 become -5, 0, 0 with the two zeros
        // still in tree order.
        var sorted = list.OrderBy(component => component.Shape.Order).ToArray();
        list.Clear();
        list.AddRange(sorted);
    }

    private static void Create(World world, Component component)
    {
        component.State |= Component.States.Created;
        // Taken before OnCreate, so a component made inside that callback gets its number later
        // than its maker.
        component.CreationNumber = world.NextNumber();
        if (component.Shape.HasCreate) component.Guard(static component => component.CallCreate());
    }

    private static void TurnOn(World world, Component component)
    {
        var shape = component.Shape;
        component.State |= Component.States.Enabled;
        if (shape.HasEnable)
        {
            component.State |= Component.States.Enabling;
            component.Guard(static component => component.CallEnable());
            component.State &= ~Component.States.Enabling;
            // OnEnable, or showing the values below, may have switched the component off again;
            // going on would enter it for frames while disabled.
            if (!component.State.HasFlag(Component.States.Enabled)) return;
        }

        if (shape.HasChanged)
        {
            world.Show(component);
            if (!component.State.HasFlag(Component.States.Enabled)) return;
        }

        // One that has started before rejoins directly, without a second OnStart.
        if (component.State.HasFlag(Component.States.Started)) world.Join(component);
        else if (shape.HasStart || shape.HasFrames) world.AwaitStart(component);
    }

    private static void TurnOff(World world, Component component)
    {
        component.State &= ~Component.States.Enabled;
        world.Leave(component);
        component.Guard(static component => component.CallDisable());
    }

    /// <summary>
    /// Sets the flag without callbacks. Enabled flags stay, so EndAll still calls OnDisable, while
    /// components added from now on are neither created nor enabled and so call nothing when they
    /// go.
    /// </summary>
    private static void PutToSleep(SceneObject place)
    {
        place.IsActive = false;
        foreach (var child in place.Transform) PutToSleep(child.Object);
    }

    private static bool Collect(SceneObject place, List<Component> dying)
    {
        var count = dying.Count;
        place.IsCleaning = true;
        foreach (var component in place.Components)
        {
            // A quiet component is still collected if it has routines, since those must be ended.
            var isSilent = component.Shape.IsQuiet && !component.State.HasFlag(Component.States.Routines);
            if (isSilent || component.State.HasFlag(Component.States.Destroying)) continue;
            component.State |= Component.States.Destroying;
            dying.Add(component);
        }

        foreach (var child in place.Transform) Collect(child.Object, dying);
        return dying.Count > count;
    }

    /// <summary>
    /// All are disabled before the first OnDestroy, with routines ended in between. One that was
    /// never created gets no OnDestroy.
    /// </summary>
    private static void EndAll(World world, List<Component> dying, int from)
    {
        using var _ = world.Use();
        for (var i = from; i < dying.Count; i++)
            if (dying[i].State.HasFlag(Component.States.Enabled)) TurnOff(world, dying[i]);
        for (var i = from; i < dying.Count; i++) world.Routines.Halt(dying[i]);
        world.Routines.EndHalted();
        for (var i = from; i < dying.Count; i++)
            if (dying[i].State.HasFlag(Component.States.Created)) dying[i].Guard(static component => component.CallDestroy());
    }

    private static void Bury(SceneObject place)
    {
        place.IsActive = false;
        place.IsDestroyed = true;
        foreach (var component in place.Components)
        {
            // Halts what was begun after EndAll, also on quiet components that Collect passed
            // over; the caller then ends it.
            place.World?.Routines.Halt(component);
            component.IsDestroyed = true;
        }

        foreach (var child in place.Transform) Bury(child.Object);
    }
}
