namespace Zuz.UI;

/// <summary>Sets the letters of the text beside it farther apart.</summary>
public class TextSpacing : MeshEffect
{
    [Stored] private float spacing = 1;

    /// <summary>Units between two letters, on top of what is there.</summary>
    public float Spacing
    {
        get => spacing;
        set
        {
            spacing = value;
            Refresh();
        }
    }

    public override void Change(MeshBuffer mesh)
    {
        if (mesh.Count == 0) return;
        var text = Object.Get<Text>();
        if (text == null)
        {
            Log.Error("Missing Text component", this);
            return;
        }

        var quads = text.Layout.Quads;
        var held = (int)text.Alignment % 3 / 2f;
        for (var first = 0; first < quads.Length;)
        {
            var end = first;
            var last = 0;
            for (; end < quads.Length && quads[end].Line == quads[first].Line; end++) last = Math.Max(last, quads[end].Column);
            // A line grows away from where it is aligned; white space at its end does not count.
            var still = last * held;
            for (; first < end; first++) Move(mesh, first, spacing * (quads[first].Column - still));
        }
    }

    private static void Move(MeshBuffer mesh, int quad, float way)
    {
        for (var i = 4 * quad; i < Math.Min(4 * quad + 4, mesh.Count); i++)
            mesh[i] = mesh[i] with { Position = mesh[i].Position + new Vector3(way, 0, 0) };
    }
}
