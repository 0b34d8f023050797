using System.Collections;

namespace Controller
{
    /// <summary>Moves the camera of a map, which always keeps its distance.</summary>
    public class CameraController : Component
    {
        private Routine? m_MoveCoroutine;

        [NotStored]
        public Camera? m_Camera;

        /// <param name="z">0 keeps the one it has.</param>
        public void SetPosition(float x, float y, float z) => Transform.Position = new(x, y, z == 0 ? Transform.Position.Z : z);

        public Vector2 GetPosition() => new(Transform.Position.X, Transform.Position.Y);

        public void SetRotate(float x, float y, float z) => Transform.Euler = new(x, y, z);

        /// <summary>Glides there, also while the game rests. Another call ends it where it is.</summary>
        public void MoveTo(float x, float y, float fTime, Action? callBack = null)
        {
            m_MoveCoroutine?.Stop();
            m_MoveCoroutine = StartRoutine(Move(new(x, y, Transform.Position.Z), fTime, callBack), rests: true);
        }

        public IEnumerator Move(Vector3 pos, float fTime, Action? callBack)
        {
            var start = Clock.RealTime;
            var from = Transform.Position;
            while (true)
            {
                var elapsed = (float)(Clock.RealTime - start);
                Transform.Position = Vector3.Lerp(from, pos, fTime > 0 ? Math.Clamp(elapsed / fTime, 0, 1) : 1);
                if (elapsed >= fTime) break;
                yield return null;
            }

            callBack?.Invoke();
        }

        protected override void OnCreate() => m_Camera = Get<Camera>();
    }
}

/// <summary>Scene objects carry these as marks.</summary>
public class AABB : Component;

namespace com.Plume
{
    /// <inheritdoc cref="AABB"/>
    public class BaseComponent : Component;
}
