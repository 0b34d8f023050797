/*
 * Flattens the tree below a canvas into a list of drawing steps, so that painting needs no walk
 * through the tree. Collect rebuilds the list from the back to the front, handing groups, clips
 * and stencil state down as it descends; Draw then replays it. Each must follow the order of the
 * tree, since a mask's shape is written before what lies below it and wiped out afterwards.
 */
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>The graphics of a canvas in drawn order, with the masks that open and close between them.</summary>
internal sealed class CanvasContent
{
    private enum Part : byte
    {
        Graphic,

        /// <summary>Only its shape, into the stencil or out of it.</summary>
        Mask,
    }

    private readonly record struct Step(Graphic Graphic, Part Part, Stencil? Stencil);

    /// <summary>What surrounds a place in the tree.</summary>
    private readonly record struct Surroundings(CanvasGroup? Group, RectangleMask? Clip, int Level, int Bits, int Wanted)
    {
        /// <summary>
        /// Null outside all masks, where no bit has to be tested.
        /// </summary>
        public Stencil? Stencil => Bits == 0 ? null : new Stencil(Wanted, Comparison.Equal, StencilChange.Keep, Bits);
    }

    private const int StencilBits = 8;
    private static readonly Action<Transform> ChildrenChanged = static place => place.Object.World?.Interface.TreeChanged();

    private readonly List<Step> steps = [];
    private bool isOnScreen;

    public List<Graphic> Graphics { get; } = [];

    public void Collect(Canvas canvas)
    {
        steps.Clear();
        Graphics.Clear();
        // The lists are already empty here, so a canvas that is part of another one, or inactive,
        // keeps nothing old.
        if (!canvas.DrawsItself || !canvas.IsActive) return;
        isOnScreen = canvas.IsOverlay;
        CanvasGroup? group = null;
        // The walk starts at the canvas itself, so the nearest enabled group above it must be
        // looked up. Clips and masks above are not: they start empty.
        for (var above = canvas.Transform.Parent; above is not null && group is null; above = above.Parent)
            if (above.Object.Get<CanvasGroup>() is { Enabled: true } found) group = found;
        Collect(canvas.Object, new(group, null, 0, 0, 0));
    }

    public void Draw(Painter painter)
    {
        foreach (ref readonly var step in CollectionsMarshal.AsSpan(steps))
        {
            painter.Stencil = step.Stencil;
            step.Graphic.Paint(painter, step.Part == Part.Mask);
        }
    }

    private void Collect(SceneObject place, Surroundings around)
    {
        Graphic? graphic = null;
        Mask? mask = null;
        foreach (var part in place.Components)
        {
            if (!part.Enabled) continue;
            switch (part)
            {
                case Graphic found: graphic ??= found; break;
                case Mask found: mask = found; break;
                case RectangleMask found:
                    found.Outer = around.Clip;
                    around = around with { Clip = found };
                    break;
                case CanvasGroup found:
                    found.Outer = around.Group;
                    around = around with { Group = found };
                    break;
            }
        }

        // A mask without a graphic has no shape, and at the eighth nested level no bit is left.
        // Then the graphic is drawn as usual, whatever the mask's ShowsGraphic says.
        if (graphic is null || mask is null || around.Level == StencilBits)
        {
            if (graphic is not null) Add(graphic, around);
            CollectBelow(place, around);
            return;
        }

        // The outermost mask gets bit 128, the next one 64. Inside both, Bits and Wanted are 192;
        // if the outer one is inverted, Wanted is 64, so its bit must be unset.
        var bit = 1 << (StencilBits - 1 - around.Level);
        var marked = around.Wanted | bit;
        var all = around.Bits | bit;
        steps.Add(new(graphic, Part.Mask, new Stencil(marked, Comparison.Equal, StencilChange.Replace, around.Bits, bit)));
        Add(graphic, around, isVisible: mask.ShowsGraphic);
        CollectBelow(place, around with { Level = around.Level + 1, Bits = all, Wanted = mask.IsInverted ? around.Wanted : marked });
        // Clears this mask's bit over the same shape, so that the next mask on this level can use
        // it again.
        steps.Add(new(graphic, Part.Mask, new Stencil(marked, Comparison.Equal, StencilChange.Zero, all, bit)));
    }

    private void CollectBelow(SceneObject place, in Surroundings around)
    {
        if (place.Transform is not Rectangle)
        {
            // Rectangles tell by themselves when their children change places.
            place.Transform.ChildrenChanged -= ChildrenChanged;
            // Removed first, because each Collect comes by here and would otherwise subscribe once
            // more.
            place.Transform.ChildrenChanged += ChildrenChanged;
        }

        foreach (var child in place.Transform)
        {
            if (!child.Object.IsActive) continue;
            if (child.Object.Get<Canvas>() is { } canvas && (!canvas.Enabled || canvas.HasOwnOrder)) continue;
            Collect(child.Object, around);
        }
    }

    private void Add(Graphic graphic, in Surroundings around, bool isVisible = true)
    {
        // A graphic that its mask hides still gets a depth and a place in Graphics, only no step
        // that paints it.
        graphic.Depth = Graphics.Count;
        graphic.Surround(around.Group, graphic.IsMaskable ? around.Clip : null, isOnScreen);
        Graphics.Add(graphic);
        if (isVisible) steps.Add(new(graphic, Part.Graphic, graphic.IsMaskable ? around.Stencil : null));
    }
}
