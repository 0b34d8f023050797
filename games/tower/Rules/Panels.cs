using Quib;
using Zuz.UI;

namespace DiviveZeri.JaroNodeRope;

/// <summary>A hand that shows where to press in the first levels.</summary>
public sealed class JaroNodeRopePlayerGuid : QuibMono
{
    private int index1, index2;

    /// <summary>In the world.</summary>
    public Transform? pos;

    /// <summary>Leaves only the very first place free.</summary>
    public JaroNodeRopeUIMask? cover;

    public List<Vector2> listPos1 = [];
    public List<Vector2> listPos2 = [];

    /// <summary>It begins anew; <see cref="MoveTarget1"/> or <see cref="MoveTarget2"/> takes it to its first place.</summary>
    public void ShowPanel()
    {
        index1 = 0;
        index2 = 0;
        pos!.Object.SetActive(true);
        pos.KillTweens();
        pos.LocalScale = Vector3.One;
        pos.ScaleTo(0.75f, 0.5f).Ease(Ease.SineInOut).PingPong();
    }

    public void ClosePanel()
    {
        pos!.Object.SetActive(false);
        cover!.Object.SetActive(false);
    }

    /// <summary>On to the next place of the first level; after the last one it goes.</summary>
    public void MoveTarget1()
    {
        MoveTo(listPos1, index1++);
        cover!.Object.SetActive(index1 == 1 && cover.inner_trans!.PutOver(pos!.Position, Root.Manager<CameraMgr>()!.mainCam));
    }

    /// <summary>The same in the second level.</summary>
    public void MoveTarget2() => MoveTo(listPos2, index2++);

    private void MoveTo(List<Vector2> places, int index)
    {
        if (index < places.Count) pos!.Position = new(places[index], -3);
        else ClosePanel();
    }
}

/// <summary>How high the tower still has to grow.</summary>
public sealed class JaroNodeRopeUIDistance : QuibMono
{
    private int shown = -1;

    public Text? text;

    public void Refresh(int distance)
    {
        if (distance == shown) return;
        shown = distance;
        text!.Content = $"{distance}M";
    }

    public void ShowPanel()
    {
        Refresh(0);
        Object.SetActive(true);
    }

    public void ClosePanel() => Object.SetActive(false);
}

/// <summary>The height that was reached, on a board beside the top.</summary>
public sealed class JaroNodeRopeUIResult : QuibMono
{
    private static readonly Vector3 Beside = new(2, -1.2f, -2);

    public TextRenderer? resultText;

    public void ShowPanel(int height, Vector3 place)
    {
        resultText!.Text = $"{height}M";
        // Where there is room.
        Transform.Position = place + (place.X > 0 ? Beside with { X = -Beside.X } : Beside);
        Object.SetActive(true);
        Transform.LocalScale = new(0.1f);
        Transform.ScaleTo(1, 0.4f).Ease(Ease.BackOut);
    }

    public void ClosePanel() => Object.SetActive(false);
}

/// <summary>Covers everything but one element, with a hole that has round corners.</summary>
public sealed class JaroNodeRopeUIMask : UIMakeHole
{
    /// <summary>The hole's width, divided by it, is the radius of its corners; they are never rounder than half a circle.</summary>
    public float Radius = 10;

    /// <summary>How many triangles make one corner.</summary>
    public int TriangleNum = 6;

    /// <summary>The hole follows what it shows in every frame.</summary>
    public bool realtimeRefresh;

    /// <summary>Otherwise everything is covered, and touches still get through.</summary>
    public bool ShowHollowOut = true;

    /// <summary>What stays free.</summary>
    public Rectangle? inner_trans
    {
        get => arrow;
        set => SetArrow(value);
    }

    public Rectangle outer_trans => Rectangle;

    public Vector2 inner_lb => center - size / 2;

    public Vector2 inner_rt => center + size / 2;

    public float CornerRadius => MathF.Min(size.X / 2, Radius > 0 ? size.X / Radius : size.X);

    public override void DoUpdate()
    {
        if (realtimeRefresh) CalcBounds();
    }

    /// <summary>Finds the hole, wherever in the interface its element stands.</summary>
    public void CalcBounds()
    {
        var target = inner_trans;
        if (target == null) return;
        Span<Vector3> corners = stackalloc Vector3[4];
        target.GetWorldCorners(corners);
        var low = new Vector3(float.MaxValue);
        var high = new Vector3(float.MinValue);
        foreach (var corner in corners)
        {
            var local = Transform.ToLocal(corner);
            low = Vector3.Min(low, local);
            high = Vector3.Max(high, local);
        }

        var middle = (low + high) / 2;
        var wide = high - low;
        Open(new(middle.X, middle.Y), new(wide.X, wide.Y));
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        CalcBounds();
    }

    protected override void BuildMesh(MeshBuffer mesh)
    {
        if (!ShowHollowOut)
        {
            mesh.AddQuad(Rectangle.Area, default, Color.Packed);
            return;
        }

        base.BuildMesh(mesh);
        var radius = CornerRadius;
        var steps = Math.Max(1, TriangleNum);
        if (radius <= 0 || size.Y <= 0) return;
        for (var quarter = 0; quarter < 4; quarter++)
        {
            var side = new Vector2(quarter is 0 or 3 ? 1 : -1, quarter < 2 ? 1 : -1);
            var corner = center + size / 2 * side;
            var first = mesh.Count;
            Add(corner);
            for (var i = 0; i <= steps; i++)
            {
                var angle = MathF.PI / 2 * (quarter + i / (float)steps);
                Add(corner - side * radius + new Vector2(MathF.Cos(angle), MathF.Sin(angle)) * radius);
                if (i > 0) mesh.AddTriangle(first, first + i, first + i + 1);
            }
        }

        // A picture on the corners has its middle where the cover has it.
        void Add(Vector2 place) => mesh.Add(place, place / size + new Vector2(0.5f), Color.Packed);
    }
}
