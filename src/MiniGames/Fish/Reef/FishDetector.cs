using Quib;

namespace DiviveZeri.ZoraZav;

/// <summary>Notices fish of the other side: the player's all others, theirs only the player. It tells of each once, until that has left.</summary>
public abstract class FishDetector<T> : QuibMono, ITriggerHooks where T : ReefFish
{
    private T? cacheFish;

    [field: NotStored] public bool isPlayer { get; private set; }

    public void Init(Vector2 size, Vector2 offset, bool isPlayer)
    {
        var box = Get<BoxCollider2D>()!;
        box.Size = size;
        box.Offset = new(offset, 0);
        this.isPlayer = isPlayer;
        Object.SetActive(true);
    }

    protected abstract void Notice(T fish);

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        if (!Enabled || other is not Collider2D || other.Object.Get<T>() is not { } fish || fish == cacheFish
            || isPlayer == (Root.Any<ZoraZavGameMgr>()!.Hero == fish)) return;
        cacheFish = fish;
        Notice(fish);
    }

    void ITriggerHooks.OnTriggerExit(Collider other)
    {
        if (cacheFish != null && other.Object == cacheFish.Object) cacheFish = null;
    }
}

/// <summary>How the camera follows the player.</summary>
[Stored]
public abstract class FishCameraSetting
{
    public float cameraClampLength = 100;
    public Vector2 followOffset;
    public float zoomLerpFactor = 20;
    public float zoomBasicDuration = 1;

    /// <param name="height">How low and how high it may stand.</param>
    public void Follow(CameraMgr cameras, SceneObject followed, Vector2 height)
    {
        cameras.follower!.Init(cameraClampLength, new(followOffset, 0), zoomBasicDuration, zoomLerpFactor, height);
        cameras.SetPlayerFollow(followed);
    }
}
