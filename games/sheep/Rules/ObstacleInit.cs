/*
 * Ties the pieces to the grid and turns contacts and taps into moves of the game. On start a piece
 * snaps to its nearest node, marks it in the grid or in mIndexList, and lets GameMgr check whether
 * the wolves can set off. Later a wolf that touches a sheep ends the game, while taps on the board
 * go to AddFence.
 */
namespace DuvevorIzozozOV;

public enum ObstaclesType
{
    Wood,
    Stone,
    Sheep,
    Wolf,
}

/// <summary>A piece of the board: snaps to its node, and closes it or keeps posts away.</summary>
public sealed class ObstacleInit : Component, IContactHooks, ITriggerHooks
{
    public ObstaclesType mObType;

    /// <summary>How high it stands above its node.</summary>
    public float mYDiff;

    public GridNode? node { get; private set; }

    protected override void OnStart()
    {
        var hill = QuiltHill.Instance!;
        node = hill.Grid.GetNearest(Transform.Position);
        // A post template parked at y = -2000 is beyond the grid's reach of 100, so it closes no
        // node.
        if (node is not { } home) return;
        Transform.Position = home.Position + new Vector3(0, mYDiff, 0);
        // An animal on node 5 keeps posts off 5 and 21, yet both stay walkable.
        if (mObType is ObstaclesType.Wood or ObstaclesType.Stone)
        {
            hill.Grid.SetWalkable(home.Index, false);
            hill.Hold(home.Index, mObType == ObstaclesType.Wood);
        }
        else GameMgr.Instance.mIndexList.AddRange([home.Index, home.Index + Const.RowGridNum]);
        // Comes after the node is closed, so the search that the last post sets off already goes
        // round it.
        GameMgr.Instance.StartCheckGameResult();
    }

    void IContactHooks.OnContactEnter(Contact contact) => Meet(contact.Other);

    void ITriggerHooks.OnTriggerEnter(Collider other) => Meet(other);

    private void Meet(Collider other)
    {
        // Only the wolf's side reports the meeting; GameOver ignores repeats.
        if (mObType == ObstaclesType.Wolf && other.Object.Get<ObstacleInit>() is { mObType: ObstaclesType.Sheep } prey) GameMgr.Instance.GameOver(this, prey);
    }
}

/// <summary>Hands on where the board is tapped.</summary>
public sealed class ClickScript : Component
{
    public Camera mCamera = null!;

    protected override void OnUpdate()
    {
        if (!World.Input.WentDown || World.Pointers.IsOverInterface()) return;
        if (QuiltHill.Instance!.PlaceBelow(mCamera, World.Input.Position) is { } place) GameMgr.Instance.AddFence(place);
    }
}
