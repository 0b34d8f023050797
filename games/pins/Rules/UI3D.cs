using Quib;

namespace DiviveZeri.JaroPinPuzzle;

/// <summary>
/// A place on the screen that follows something of the level, and can be touched in its stead. It is made as a part of what it follows, and
/// moves over to the interface.
/// </summary>
public sealed class UI3D : QuibMono, IOneFinger, IPointerClick, IPointerDown
{
    private Transform? preParent;
    private Canvas? canvas;

    /// <summary>What it follows.</summary>
    public Transform? p2d;

    public Vector3 offset;

    /// <summary>It is as large as that, and turned with it.</summary>
    public bool scale = true, rota = true;

    public bool isClicking => ped is not null;

    /// <summary>The finger on it.</summary>
    public PointerEvent? ped => World.Pointers.On(this);

    public Action<PointerEvent>? onPointerClick;

    /// <summary>Each frame as long as a finger is on it.</summary>
    public Action<PointerEvent>? onDrag;

    /// <summary>Over to the interface, as soon as the game is ready.</summary>
    public void ToUI(Transform? parent = null)
    {
        Object.Name = p2d!.Object.Name + "-ui3d";
        preParent = Transform.Parent;
        Root.WhenReady(() =>
        {
            Transform.SetParent(parent == null ? Root.Any<UIMgr>()!.worldCanvasUI3DParent! : parent, false);
            Transform.LocalScale = Vector3.One;
            canvas = GetAbove<Canvas>(true);
            Follow();
        });
    }

    /// <summary>Back to what it was made for; if that is gone, it goes too.</summary>
    public void ToParent()
    {
        if (IsDestroyed || Transform.Parent == preParent) return;
        if (preParent == null || preParent.IsDestroyed) Object.Destroy();
        else Transform.SetParent(preParent, false);
        canvas = null;
    }

    void IPointerClick.OnPointerClick(PointerEvent pointer) => onPointerClick.Tell(pointer);

    void IPointerDown.OnPointerDown(PointerEvent pointer) { }

    protected override void OnUpdate()
    {
        if (ped is not null) onDrag.Tell(ped);
    }

    protected override void OnLateUpdate() => Follow();

    private void Follow()
    {
        if (canvas == null) return;
        if (p2d == null || p2d.IsDestroyed) Object.Destroy();
        else
        {
            ((Rectangle)Transform).AnchoredPosition = canvas.WorldToCanvas(p2d.ToWorld(offset));
            // What is not there can neither be seen nor touched.
            Transform.LocalScale = !p2d.Object.IsActive ? default : scale ? p2d.WorldScale : Vector3.One;
            Transform.LocalEuler = new(0, 0, rota ? p2d.Euler.Z : 0);
        }
    }
}
