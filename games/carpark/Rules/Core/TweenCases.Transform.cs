/*
 * Binds the shared vector, number and turn tweens to the place, rotation and scale of a Transform,
 * with a reader and a writer for each. The start is read when the tween is made. Classes for one
 * axis read the whole vector again at every write and replace only their own part, so tweens on
 * different axes of one Transform can run side by side, while two that write the same part
 * overwrite each other.
 */
namespace Curbline.Gourdle;

/// <summary>
/// Blends the three angles as plain numbers and does not look for the short way: from 350 to 10 it
/// goes back through 180. For the same reason 0 to 360 makes a full turn, which the quaternion
/// tween cannot do.
/// </summary>
public sealed class TweenCaseTransfomRotateAngle(Transform tweenObject, Vector3 resultValue)
    : TweenCaseVector<Transform>(tweenObject, static t => t.Euler, static (t, v) => t.Euler = v, resultValue);

/// <summary>
/// Takes the short way round: about one axis, going from 350 to 10 degrees passes through 0.
/// </summary>
public sealed class TweenCaseTransfomRotateQuaternion(Transform tweenObject, Quaternion resultValue)
    : TweenCaseTurn<Transform>(tweenObject, static t => t.Rotation, static (t, v) => t.Rotation = v, resultValue);

public sealed class TweenCaseTransfomLocalRotate(Transform tweenObject, Quaternion resultValue)
    : TweenCaseTurn<Transform>(tweenObject, static t => t.LocalRotation, static (t, v) => t.LocalRotation = v, resultValue);

public sealed class TweenCaseTransfomLocalRotateAngle(Transform tweenObject, Vector3 resultValue)
    : TweenCaseVector<Transform>(tweenObject, static t => t.LocalEuler, static (t, v) => t.LocalEuler = v, resultValue);

public sealed class TweenCaseTransfomPosition(Transform tweenObject, Vector3 resultValue)
    : TweenCaseVector<Transform>(tweenObject, static t => t.Position, static (t, v) => t.Position = v, resultValue);

public sealed class TweenCaseTransfomPositionX(Transform tweenObject, float resultValue)
    : TweenCaseNumber<Transform>(tweenObject, static t => t.Position.X, static (t, v) => t.Position = t.Position with { X = v }, resultValue);

public sealed class TweenCaseTransfomPositionY(Transform tweenObject, float resultValue)
    : TweenCaseNumber<Transform>(tweenObject, static t => t.Position.Y, static (t, v) => t.Position = t.Position with { Y = v }, resultValue);

public sealed class TweenCaseTransfomPositionZ(Transform tweenObject, float resultValue)
    : TweenCaseNumber<Transform>(tweenObject, static t => t.Position.Z, static (t, v) => t.Position = t.Position with { Z = v }, resultValue);

/// <summary>
/// Both parts travel in one vector whose Y runs toward 0 but is never written. From (1, 5, 1) to X
/// 3 and Z 5, halfway gives (2, 2.5, 3), and the Transform gets X 2 and Z 3 with the Y it has at
/// that moment.
/// </summary>
public sealed class TweenCaseTransfomPositionXZ(Transform tweenObject, float resultValueX, float resultValueZ)
    : TweenCaseVector<Transform>(tweenObject, static t => t.Position, static (t, v) => t.Position = t.Position with { X = v.X, Z = v.Z },
    new(resultValueX, 0, resultValueZ));

public sealed class TweenCaseTransfomLocalMove(Transform tweenObject, Vector3 resultValue)
    : TweenCaseVector<Transform>(tweenObject, static t => t.LocalPosition, static (t, v) => t.LocalPosition = v, resultValue);

public sealed class TweenCaseTransfomLocalPositionX(Transform tweenObject, float resultValue)
    : TweenCaseNumber<Transform>(tweenObject, static t => t.LocalPosition.X, static (t, v) => t.LocalPosition = t.LocalPosition with { X = v }, resultValue);

public sealed class TweenCaseTransfomLocalPositionY(Transform tweenObject, float resultValue)
    : TweenCaseNumber<Transform>(tweenObject, static t => t.LocalPosition.Y, static (t, v) => t.LocalPosition = t.LocalPosition with { Y = v }, resultValue);

public sealed class TweenCaseTransfomLocalPositionZ(Transform tweenObject, float resultValue)
    : TweenCaseNumber<Transform>(tweenObject, static t => t.LocalPosition.Z, static (t, v) => t.LocalPosition = t.LocalPosition with { Z = v }, resultValue);

public sealed class TweenCaseTransfomScale(Transform tweenObject, Vector3 resultValue)
    : TweenCaseVector<Transform>(tweenObject, static t => t.LocalScale, static (t, v) => t.LocalScale = v, resultValue);

/// <summary>
/// Leaves Y and Z as they are at each write, so the thing is stretched along one axis.
/// </summary>
public sealed class TweenCaseTransfomScaleX(Transform tweenObject, float resultValue)
    : TweenCaseNumber<Transform>(tweenObject, static t => t.LocalScale.X, static (t, v) => t.LocalScale = t.LocalScale with { X = v }, resultValue);

public sealed class TweenCaseTransfomScaleY(Transform tweenObject, float resultValue)
    : TweenCaseNumber<Transform>(tweenObject, static t => t.LocalScale.Y, static (t, v) => t.LocalScale = t.LocalScale with { Y = v }, resultValue);

public sealed class TweenCaseTransfomScaleZ(Transform tweenObject, float resultValue)
    : TweenCaseNumber<Transform>(tweenObject, static t => t.LocalScale.Z, static (t, v) => t.LocalScale = t.LocalScale with { Z = v }, resultValue);
