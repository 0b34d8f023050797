namespace DiviveZeri.ZoraZav
{
    /// <summary>Lies on a grid while a level is made; in play it stays where it was put.</summary>
    public abstract class GridPlace : Component
    {
        public float snapValue = 0.5f;
        public bool snapX = true;
        public bool snapY = true;
        public bool snapZ = true;

        /// <summary>Halves go to the even neighbour.</summary>
        public static float Snap(float value, float step) => MathF.Round(value / step, MidpointRounding.ToEven) * step;

        /// <summary>Beside what it hangs on, at the depth that it has.</summary>
        public static void Snap(Transform place, float step)
        {
            var at = place.LocalPosition;
            place.LocalPosition = new(Snap(at.X, step), Snap(at.Y, step), at.Z);
        }

        protected override void OnAuthored()
        {
            var place = Transform.Position;
            Transform.Position = new(snapX ? Snap(place.X, snapValue) : place.X, snapY ? Snap(place.Y, snapValue) : place.Y, snapZ ? Snap(place.Z, snapValue)
                : place.Z);
        }
    }
}

namespace DiviveZeri.ZoraZav.PullRope
{
    /// <summary>A place among the ropes.</summary>
    public sealed class PRPlace : GridPlace;

    /// <summary>Anything else that shall lie on the grid.</summary>
    public sealed class MoveByGrid : GridPlace;
}

namespace DiviveZeri.ZoraZav.Bubble
{
    public enum FishType
    {
        Player,
        Enemy,
        Boss,

        /// <summary>Shoots along a line when the player crosses it.</summary>
        Hurting,

        /// <summary>Goes to and fro.</summary>
        Patrol,
    }

    [Stored]
    public record struct FishSize(Vector2 size, Vector2 offset);

    /// <summary>Where a fish will be, which one, and which way it looks.</summary>
    public sealed class BubblePlaceHolder : GridPlace
    {
        public SpriteRenderer? point;
        public FishType Type = FishType.Enemy;
        public int id;
        public bool ShowFish;

        /// <summary>How far one that is <see cref="FishType.Hurting"/> looks.</summary>
        public PullRope.PRPlace? detectEnd;

        public bool OpenSnap;

        public Vector2 Pos => Transform.Position.AsVector2();

        protected override void OnAuthored()
        {
            if (OpenSnap) base.OnAuthored();
        }
    }
}
