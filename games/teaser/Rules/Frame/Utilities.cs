using System.Reflection;
using System.Runtime.CompilerServices;

namespace KeshPuzzlewick.SampleFrame02.Scripts.Utilities.Utilities
{
    /// <summary>Points of the screen and of the world, and lines that cross.</summary>
    public static class Utilities
    {
        public static Vector3 GetWorldMousePos(Camera? camera = null) => ScreenToWorldPos(new(World.Current.Input.Position, 0), camera);

        /// <param name="pos">Its z is the distance from the camera.</param>
        public static Vector3 ScreenToWorldPos(Vector3 pos, Camera? camera = null) => EyeOr(camera) is { } eye ? eye.ScreenToWorld(pos) : default;

        public static Vector3 WorldToScreenPos(Vector3 pos, Camera? camera = null) => EyeOr(camera) is { } eye ? eye.WorldToScreen(pos) : default;

        /// <summary>Where two lines cross. Touching counts; parallel ones never do.</summary>
        public static bool LineIntersect(Vector3 srcStart, Vector3 srcEnd, Vector3 dstStart, Vector3 dstEnd, out Vector3 intersection)
        {
            intersection = default;
            var u = srcEnd - srcStart;
            var v = dstEnd - dstStart;
            var across = Cross(u, v);
            if (MathF.Abs(across) < 1e-9f) return false;
            var along = Cross(dstStart - srcStart, v) / across;
            var other = Cross(dstStart - srcStart, u) / across;
            if (along is < 0 or > 1 || other is < 0 or > 1) return false;
            intersection = srcStart + u * along;
            return true;
        }

        /// <summary>Clockwise as one looks at the screen.</summary>
        public static Vector3 RotateZ(Vector3 src, float deg)
        {
            var (sin, cos) = MathF.SinCos(deg * MathF.PI / 180);
            return new(src.X * cos + src.Y * sin, -src.X * sin + src.Y * cos, src.Z);
        }

        /// <summary>Whether two points are further apart than that.</summary>
        public static bool CompareDistance(Vector3 start, Vector3 end, float distance) => Vector3.DistanceSquared(start, end) > distance * distance;

        public static float Remap(float src, float from1, float to1, float from2, float to2) =>
            from1 == to1 ? from2 : (src - from1) / (to1 - from1) * (to2 - from2) + from2;

        /// <summary>A copy with copies of all it holds; what belongs to the engine is shared.</summary>
        public static T DeepCopy<T>(T source) => (T)Copy(source, new(ReferenceEqualityComparer.Instance))!;

        private static object? Copy(object? source, Dictionary<object, object> known)
        {
            if (source is null or string or ValueType or EngineObject or Delegate) return source;
            if (known.TryGetValue(source, out var twin)) return twin;
            if (source is Array list)
            {
                var copies = (Array)list.Clone();
                known[source] = copies;
                if (list.Rank == 1)
                    for (var i = 0; i < list.Length; i++) copies.SetValue(Copy(list.GetValue(i), known), i);
                return copies;
            }

            var made = known[source] = RuntimeHelpers.GetUninitializedObject(source.GetType());
            for (var type = source.GetType(); type is not null; type = type.BaseType)
                foreach (var field in type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
                    field.SetValue(made, Copy(field.GetValue(source), known));
            return made;
        }

        private static float Cross(Vector3 a, Vector3 b) => a.X * b.Y - a.Y * b.X;

        private static Camera? EyeOr(Camera? camera) => camera != null ? camera : World.Current.MainCamera;
    }

    /// <summary>Things that lie flat. Rectangles are given by their middle and size.</summary>
    public static class Utilities2D
    {
        /// <summary>Spans a picture of some length, which points up by itself, from one point to another.</summary>
        public static void VectorStretch(Vector3 start, Vector3 end, Transform transform, float stdLength)
        {
            if (stdLength == 0)
            {
                Log.Error("length is zero");
                return;
            }

            transform.LocalScale = new(1, Vector3.Distance(start, end) / stdLength, 1);
            transform.Euler = VectorRotate(end - start);
            transform.Position = (start + end) / 2;
        }

        /// <summary>The turn of something that points up and shall point there.</summary>
        public static Vector3 VectorRotate(Vector3 dir)
        {
            if (dir.AsVector2() == default) return default;
            var angle = MathF.Acos(Math.Clamp(dir.Y / dir.Length(), -1, 1)) * 180 / MathF.PI;
            return new(0, 0, dir.X > 0 ? -angle : angle);
        }

        public static bool RectContains(Rect rect, Vector3 point) =>
            MathF.Abs(point.X - rect.X) <= rect.Width / 2 && MathF.Abs(point.Y - rect.Y) <= rect.Height / 2;

        /// <summary>
        /// Cuts a rectangle along a line, and tells the area of the part to the left, or above a level cut. 0 when an end lies inside or nothing is cut.
        /// </summary>
        public static float DividedRectArea(Rect rect, Vector3 start, Vector3 end, out Vector3[] intersectPos)
        {
            intersectPos = new Vector3[2];
            if (RectContains(rect, start) || RectContains(rect, end)) return 0;
            var half = rect.Size / 2;
            Vector3[] corners =
            [
                new(rect.X - half.X, rect.Y - half.Y, 0), new(rect.X - half.X, rect.Y + half.Y, 0),
                new(rect.X + half.X, rect.Y + half.Y, 0), new(rect.X + half.X, rect.Y - half.Y, 0),
            ];

            var crossings = new List<Vector3>();
            for (var i = 0; i < 4; i++)
                if (Utilities.LineIntersect(start, end, corners[i], corners[(i + 1) % 4], out var point)
                    && !crossings.Exists(known => Vector3.DistanceSquared(known, point) < 1e-8f))
                    crossings.Add(point);
            if (crossings.Count < 2) return 0;
            crossings.CopyTo(0, intersectPos, 0, 2);

            // The side with the upper left corner, except where only the upper right one is cut off.
            var (from, way) = (crossings[0], crossings[1] - crossings[0]);
            var isRightCorner = crossings.Exists(at => IsOnEdge(at, corners[1], corners[2])) && crossings.Exists(at => IsOnEdge(at, corners[2], corners[3]))
                && !crossings.Exists(at => IsOnEdge(at, corners[3], corners[0]) || IsOnEdge(at, corners[0], corners[1]));
            var side = SideOf(corners[isRightCorner ? 2 : 1]);
            if (MathF.Abs(side) < 1e-6f) side = SideOf(corners[0]);
            var part = new List<Vector3>();
            for (var i = 0; i < 4; i++)
            {
                if (SideOf(corners[i]) * side > 0) part.Add(corners[i]);
                foreach (var crossing in crossings)
                    if (IsOnEdge(crossing, corners[i], corners[(i + 1) % 4]) && !part.Contains(crossing)) part.Add(crossing);
            }

            var area = 0f;
            for (var i = 0; i < part.Count; i++)
            {
                var a = part[i];
                var b = part[(i + 1) % part.Count];
                area += a.X * b.Y - a.Y * b.X;
            }

            return MathF.Abs(area) / 2;

            float SideOf(Vector3 corner) => way.X * (corner.Y - from.Y) - way.Y * (corner.X - from.X);
        }

        private static bool IsOnEdge(Vector3 point, Vector3 a, Vector3 b) =>
            MathF.Abs(Vector3.Distance(a, point) + Vector3.Distance(point, b) - Vector3.Distance(a, b)) < 1e-4f;
    }
}

namespace KeshPuzzlewick.SampleFrame02.Scripts.PostEffect
{
    /// <summary>Changes what a camera has seen, with a material of its own.</summary>
    public abstract class PostEffectBase : Component
    {
        /// <summary>The given material if it already has that shader, else a new one; null without a shader.</summary>
        public Material? CheckShaderAndCreateMaterial(string? shader, Material? material) =>
            string.IsNullOrEmpty(shader) ? null : material != null && material.Shader == shader ? material : new Material(shader);
    }
}
