namespace Zuz.Battle;

/// <summary>Keeps its shape while what it hangs below is stretched: a thing on its way from one card to another.</summary>
[NotPatchable]
public class Unstretched : Component
{
    /// <summary>The part that is stretched.</summary>
    public Transform? stretched;

    protected override void OnUpdate()
    {
        if (stretched != null) Transform.LocalScale = Vector3.One / stretched.LocalScale;
    }
}
