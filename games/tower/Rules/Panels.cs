using Quib;

namespace DiviveZeri.JaroNodeRope;

/// <summary>A hand that shows where to press in the first levels.</summary>
public sealed class JaroNodeRopePlayerGuid : QuibMono
{
    private int index;
    private IReadOnlyList<Vector2> places = [];

    /// <summary>In the world.</summary>
    public Transform? pos;

    public List<Vector2> listPos1 = [];
    public List<Vector2> listPos2 = [];

    /// <summary>Only two levels have one.</summary>
    public void ShowPanel(int level)
    {
        (index, places) = (0, level switch { 1 => listPos1, 2 => listPos2, _ => [] });
        MoveTarget();
    }

    public void ClosePanel() => pos!.Object.SetActive(false);

    /// <summary>On to the next place; after the last one it goes.</summary>
    public void MoveTarget()
    {
        pos!.Object.SetActive(index < places.Count);
        if (index >= places.Count) return;
        pos.Position = new(places[index++], -3);
        pos.KillTweens();
        pos.LocalScale = Vector3.One;
        pos.ScaleTo(0.75f, 0.5f).Ease(Ease.SineInOut).PingPong();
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
