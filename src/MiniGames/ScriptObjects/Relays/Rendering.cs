/*
 * Lets Lua tables follow the drawing of each camera: calls before and after it, work on the
 * finished picture, news of coming into view, and shapes of their own. The relays for drawing and
 * shapes listen to the cameras only while enabled, and the one for visibility asks anew in each
 * late update. Sight answers for them whether a camera sees an object. Functions are looked up in
 * Bind, and handlers that run earlier find null and call nothing.
 */
using DiviveZeri.lib_Ordwin.QuibG;
using Engine.Lua;

namespace DiviveZeri.lib_Ordwin.MonoFunc
{
    /// <summary>What a camera has drawn, and what is to be shown instead; see <see cref="DrawingSystem.Copy"/>.</summary>
    public sealed class RenderTexture2
    {
        public RenderTexture? src;
        public RenderTexture? dest;
    }

    /// <summary>Before and after pictures are drawn: on the object of a camera that camera's own, on others those in which it is seen.</summary>
    public class LuaMonoEvent_Render : LuaMonoEvent, IPictureHook
    {
        public RenderTexture2? renderTexture2;
        public Action<LuaTable>? onPreRender, onPostRender, onWillRenderObject, onRenderObject;
        public Action<LuaTable, RenderTexture2>? onRenderImage;

        /// <summary>
        /// Follows the binding: no stage is asked for until the table is known to have
        /// OnRenderImage. OnPicture relies on this, as its holder is made only along with that
        /// function.
        /// </summary>
        public virtual PictureStage PictureStage => onRenderImage is null ? PictureStage.None : PictureStage.All;

        public void OnPicture(RenderTexture source, RenderTexture destination)
        {
            // One holder serves each picture, so a script must use the two textures during the
            // call; the next picture replaces them.
            renderTexture2!.src = source;
            renderTexture2.dest = destination;
            Call(onRenderImage, renderTexture2);
        }

        protected override void Bind()
        {
            Find("OnPreRender", out onPreRender);
            Find("OnPostRender", out onPostRender);
            Find("OnWillRenderObject", out onWillRenderObject);
            Find("OnRenderObject", out onRenderObject);
            BindImage();
        }

        protected void BindImage()
        {
            Find("OnRenderImage", out onRenderImage);
            if (onRenderImage is not null) renderTexture2 = new();
        }

        protected override void OnEnable()
        {
            World.Drawing.CameraBegins += Begin;
            World.Drawing.CameraEnds += End;
        }

        protected override void OnDisable()
        {
            World.Drawing.CameraBegins -= Begin;
            World.Drawing.CameraEnds -= End;
        }

        private void Begin(Camera camera)
        {
            if (camera.Object == Object) Call(onPreRender);
            // The function is checked first to spare the walk over the renderers when nobody
            // listens.
            if (onWillRenderObject is not null && Sight.Sees(camera, Object)) Call(onWillRenderObject);
        }

        private void End(Camera camera)
        {
            if (camera.Object == Object) Call(onPostRender);
            // Comes at the end of each camera, with no test of whether that camera is the object's
            // own or sees it.
            Call(onRenderObject);
        }
    }

    /// <summary>The picture before what is clear is drawn.</summary>
    public class LuaMonoEvent_RenderImageOpaque : LuaMonoEvent_Render
    {
        public override PictureStage PictureStage => onRenderImage is null ? PictureStage.None : PictureStage.Solids;

        /// <summary>
        /// Looks up the picture function alone. The four others stay null, so the inherited camera
        /// handlers run without calling anything.
        /// </summary>
        protected override void Bind() => BindImage();
    }

    /// <summary>Comes into the view of any camera, and leaves that of all.</summary>
    public class LuaMonoEvent_Visibility : LuaMonoEvent
    {
        public Action<LuaTable>? onBecameVisible, onBecameInvisible;

        /// <summary>
        /// Starts as false, so an object that has never been seen gets no OnBecameInvisible.
        /// </summary>
        private bool wasSeen;

        protected override void Bind()
        {
            Find("OnBecameVisible", out onBecameVisible);
            Find("OnBecameInvisible", out onBecameInvisible);
        }

        protected override void OnLateUpdate()
        {
            var isSeen = false;
            // The results are joined over all cameras before anything is told, so passing from one
            // camera's view to another's brings no call.
            foreach (var camera in World.Drawing.Cameras) isSeen |= Sight.Sees(camera, Object);
            Tell(isSeen);
        }

        /// <summary>Whoever is hidden has left every view.</summary>
        protected override void OnDisable()
        {
            // If only this component is switched off while its object stays active, nothing is
            // told and wasSeen keeps its value.
            if (!Object.IsActive) Tell(false);
        }

        private void Tell(bool isSeen)
        {
            if (isSeen == wasSeen) return;
            wasSeen = isSeen;
            Call(isSeen ? onBecameVisible : onBecameInvisible);
        }
    }

    internal static class Sight
    {
        /// <summary>Whether something that the object shows lies in the view of a camera.</summary>
        public static bool Sees(Camera camera, SceneObject thing)
        {
            // The mask has one bit for each layer: layer 5 is tested with 1 << 5, which is 32.
            if ((camera.LayerMask & (1 << thing.Layer)) == 0 || !thing.IsActive) return false;
            foreach (var part in thing.Components)
            {
                if (part is not Renderer { IsActive: true } renderer) continue;
                var bounds = renderer.Bounds;
                var view = camera.ViewMatrix;
                // Half the diagonal of the bounds gives a ball around the renderer, which needs no
                // care for its rotation. It reaches past the corners, so something just outside
                // the view can count as seen.
                var radius = bounds.Size.Length() / 2;
                var place = System.Numerics.Vector3.Transform(bounds.Center, view);
                if (place.Z + radius < camera.Near || place.Z - radius > camera.Far) continue;
                // Half the height of the view at this depth. Dividing by 360 halves the angle and
                // turns degrees into radians: 60 degrees at depth 10 give 10 * tan 30°, about
                // 5.77, so a ball of radius 1 passes at Y 6.5 and fails at Y 7. A centre behind
                // the camera counts as depth 0, where only a ball that reaches the camera's axis
                // both ways passes.
                var height = camera.IsFlat ? camera.HalfHeight : MathF.Max(place.Z, 0) * MathF.Tan(camera.FieldOfView * MathF.PI / 360);
                if (MathF.Abs(place.Y) - radius <= height && MathF.Abs(place.X) - radius <= height * camera.Aspect) return true;
            }

            return false;
        }
    }
}

namespace DiviveZeri.lib_Ordwin
{
    /// <summary>Draws shapes for each camera that begins.</summary>
    public abstract class LuaMonoEvent_ShapeDrawerBase : MonoFunc.LuaMonoEvent
    {
        /// <summary>Only for cameras that see the layer of the object.</summary>
        public bool useCullingMasks;

        public virtual void DrawShapes(Camera cam) { }

        protected override void OnEnable() => World.Drawing.CameraBegins += Begin;

        protected override void OnDisable() => World.Drawing.CameraBegins -= Begin;

        private void Begin(Camera camera)
        {
            if (!useCullingMasks || (camera.LayerMask & (1 << Object.Layer)) != 0) DrawShapes(camera);
        }
    }

    /// <summary>Lets the table of its object draw them; see <see cref="ShapeBatch"/>.</summary>
    public class LuaMonoEvent_ShapeDrawer : LuaMonoEvent_ShapeDrawerBase
    {
        public bool hasUICam, hasMainCam, hasAllCam;
        public Action<LuaTable, Camera>? coreFunc, coreFuncMainCam, coreFuncUICam;

        public override void DrawShapes(Camera cam)
        {
            // The three tests do not exclude each other: the main camera calls both its own
            // function and the general one if both are wanted. The flags are read again here, so
            // switching one off silences its function at once, while switching it on needs a new
            // binding.
            if (hasMainCam && coreFuncMainCam is not null && cam == QuibGame.Instance!.mainCam) Draw(coreFuncMainCam);
            if (hasUICam && coreFuncUICam is not null && cam == QuibGame.Instance!.uiCam) Draw(coreFuncUICam);
            if (hasAllCam && coreFunc is not null) Draw(coreFunc);

            void Draw(Action<LuaTable, Camera> function)
            {
                // Begun anew before each function, so that each has a batch set to this camera.
                ShapeBatch.BeginFor(cam);
                Call(function, cam);
            }
        }

        protected override void Bind()
        {
            Find("OnDrawShapes", out coreFunc, hasAllCam);
            Find("OnDrawShapesMainCam", out coreFuncMainCam, hasMainCam);
            Find("OnDrawShapesUICam", out coreFuncUICam, hasUICam);
        }
    }
}
