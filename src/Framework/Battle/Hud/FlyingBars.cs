namespace Zuz.Battle;

/// <summary>Lets the bars of a card go along when its picture flies at somebody.</summary>
[NotPatchable]
public class FlyingBars : Component
{
    private const int AboveAll = 60;

    public BattleActorNode? node;

    private Vector3? home;

    protected override void OnLateUpdate()
    {
        var plane = Picture;
        if (plane == null)
        {
            Land();
            return;
        }

        if (home is null)
        {
            home = Transform.LocalPosition;
            if (Get<Canvas>() is var canvas && canvas != null) Sort(canvas, "Jumpout", AboveAll);
        }

        var way = plane.Transform.Position - node!.Transform.Position;
        var step = Transform.Parent!.VectorToLocal(way with { Z = 0 });
        Transform.SetLocalPose(home.Value + step with { Z = 0 }, plane.Transform.LocalRotation, plane.Transform.LocalScale);
    }

    /// <summary>With the end of the flight: whatever moves the card next begins with its bars where they are then.</summary>
    public void Land()
    {
        if (home is not { } place) return;
        Transform.SetLocalPose(place, Quaternion.Identity, Vector3.One);
        home = null;
        // Whoever has sunk back into the dark meanwhile stays there.
        if (Get<Canvas>() is var landed && landed != null && landed.SortingLayer == LayerOf("Jumpout")) Sort(landed, "HudLayer1", 0);
    }

    private SceneObject? Picture =>
        node != null && node.snapshotManager != null && node.snapshotManager.GetCachedSnapshot(node.Object)?.displayGameObject is var plane
            && plane != null && plane.IsActive ? plane : null;

    private void Sort(Canvas canvas, string layer, int order) => (canvas.SortingLayer, canvas.Order) = (LayerOf(layer), order);

    private int LayerOf(string name) => World.Drawing.SortingLayers.IndexOf(name);
}
