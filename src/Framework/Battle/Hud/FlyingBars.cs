namespace Zuz.Battle;

/// <summary>Lets the bars of a card go along when its picture flies at somebody.</summary>
[NotPatchable]
public class FlyingBars : Component
{
    private const int AboveAll = 60;

    public BattleActorNode? node;

    private (Vector3 Place, int Layer, int Order)? home;

    protected override void OnLateUpdate()
    {
        var plane = Picture;
        if (plane == null)
        {
            if (home is not var (place, _, _)) return;
            Transform.SetLocalPose(place, Quaternion.Identity, Vector3.One);
            Sort(home.Value.Layer, home.Value.Order);
            home = null;
            return;
        }

        if (home is null)
        {
            var canvas = Get<Canvas>();
            home = (Transform.LocalPosition, canvas == null ? 0 : canvas.SortingLayer, canvas == null ? 0 : canvas.Order);
            Sort(World.Drawing.SortingLayers.IndexOf("Jumpout"), AboveAll);
        }

        var way = plane.Transform.Position - node!.Transform.Position;
        var step = Transform.Parent!.VectorToLocal(way with { Z = 0 });
        Transform.SetLocalPose(home.Value.Place + step with { Z = 0 }, plane.Transform.LocalRotation, plane.Transform.LocalScale);
    }

    private SceneObject? Picture =>
        node != null && node.snapshotManager != null && node.snapshotManager.GetCachedSnapshot(node.Object)?.displayGameObject is var plane && plane != null && plane.IsActive ? plane : null;

    private void Sort(int layer, int order)
    {
        if (Get<Canvas>() is var canvas && canvas != null) (canvas.SortingLayer, canvas.Order) = (layer, order);
    }
}
