/*
 * Reads and writes the size, opacity and order of scene objects on canvases. The size helpers all
 * come down to GetSize and SetSize, which cast the object's Transform to Rectangle, so an object
 * with another kind of transform makes them throw. SetAlpha and SetOrder change a component that
 * GetOrAdd supplies and hand it back for further settings.
 */
namespace Morvane;

public static partial class Utility
{
    /// <summary>For what lies on canvases.</summary>
    public static class Ui
    {
        public static float GetWidth(Engine.SceneObject ui) => GetSize(ui).X;

        public static float GetHeight(Engine.SceneObject ui) => GetSize(ui).Y;

        public static Vector2 GetSize(Engine.SceneObject ui) => ((Rectangle)ui.Transform).SizeDelta;

        /// <summary>
        /// The size is a pair that is read, copied with a new X and written back whole, so the
        /// height stays as it was.
        /// </summary>
        public static void SetWidth(Engine.SceneObject ui, float width) => SetSize(ui, GetSize(ui) with { X = width });

        public static void SetHeight(Engine.SceneObject ui, float height) => SetSize(ui, GetSize(ui) with { Y = height });

        public static void SetSize(Engine.SceneObject ui, Vector2 size) => ((Rectangle)ui.Transform).SizeDelta = size;

        /// <summary>Of it and of all that lies on it.</summary>
        public static CanvasGroup SetAlpha(Engine.SceneObject ui, float alpha)
        {
            var group = ui.GetOrAdd<CanvasGroup>();
            group.Opacity = alpha;
            return group;
        }

        /// <summary>Sorts it by itself, whatever it lies on.</summary>
        public static Canvas SetOrder(Engine.SceneObject ui, int order)
        {
            var canvas = ui.GetOrAdd<Canvas>();
            canvas.HasOwnOrder = true;
            canvas.Order = order;
            return canvas;
        }

        public static bool IsTouchNotOnUI() => World.Current.Pointers.Selected == null;

        /// <param name="r">0 to 255, as all four.</param>
        public static Color NewColor(float r, float g, float b, float a) => new(r / 255, g / 255, b / 255, a / 255);
    }
}
