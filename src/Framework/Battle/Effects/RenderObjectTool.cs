using System.Runtime.CompilerServices;

/// <summary>Lets scripts take pictures with a camera, each under a name.</summary>
[NotPatchable]
public class RenderObjectTool
{
    public class RTTData
    {
        public RenderTexture? renderTexture;

        public void Destroy()
        {
            if (renderTexture != null) renderTexture.Destroy();
            renderTexture = null;
        }
    }

    public Dictionary<string, RTTData> cachedRenderer = [];
    public Color transparentBlack = Color.Clear;

    /// <summary>A camera takes one picture a frame. For those that take some, which ones are still to come.</summary>
    private readonly ConditionalWeakTable<Camera, Queue<RenderTexture>> waiting = [];

    public static RenderObjectTool Instance => field ??= new();

    /// <summary>The picture is there with the next frame. The same name and size use the same texture again.</summary>
    /// <param name="obj">For the scripts: the camera shows what it sees.</param>
    public RenderTexture? RenderToTexture(SceneObject? obj, string name, int width, int height, Camera? camera)
    {
        if (camera == null)
        {
            Log.Error("摄像机不能设置为空");
            return null;
        }

        if (!cachedRenderer.TryGetValue(name, out var entry)) cachedRenderer[name] = entry = new();
        if (entry.renderTexture is { IsDestroyed: false } known && (known.Width != width || known.Height != height)) entry.Destroy();
        if (entry.renderTexture == null) entry.renderTexture = new(width, height) { Name = name };
        var texture = entry.renderTexture;
        if (waiting.TryGetValue(camera, out var others))
        {
            // The one before may be gone already, wanted in another size.
            if (camera.Target == null) camera.Target = texture;
            else if (!others.Contains(texture)) others.Enqueue(texture);
            return texture;
        }

        waiting.Add(camera, []);
        Take(camera, texture);
        return texture;
    }

    public void ReleaseRenderTexture(string name)
    {
        if (cachedRenderer.Remove(name, out var entry)) entry.Destroy();
    }

    /// <summary>For patches: each picture begins empty by itself.</summary>
    public void ClearRenderTexture(RenderTexture texture) { }

    private void Take(Camera camera, RenderTexture texture)
    {
        var drawing = camera.World.Drawing;
        var before = camera.Target;
        var clearing = camera.Clearing;
        var background = camera.Background;
        camera.Target = texture;
        camera.Clearing = Clearing.Color;
        camera.Background = transparentBlack;
        drawing.CameraEnds += Restore;
        camera.TakePicture();

        void Restore(Camera looking)
        {
            if (looking != camera) return;
            drawing.CameraEnds -= Restore;
            // What it has seen is only drawn now.
            camera.World.Post(() =>
            {
                camera.Target = before;
                camera.Clearing = clearing;
                camera.Background = background;
                TakeNext(camera);
            });
        }
    }

    private void TakeNext(Camera camera)
    {
        if (!waiting.TryGetValue(camera, out var others)) return;
        while (others.TryDequeue(out var texture))
        {
            // It may have been released meanwhile.
            if (texture == null) continue;
            Take(camera, texture);
            return;
        }

        waiting.Remove(camera);
    }
}
