/// <summary>Something that content hands to a script under a name. Scripts know each kind by the name of its class.</summary>
[Stored]
public abstract class Injected
{
    /// <summary>
    /// The key in the tables of GameLuaBehaviour. It must not be null, and must be used once only
    /// within one array of holders; holders of another kind, or a list beside a single thing, may
    /// share it.
    /// </summary>
    public string name = "";
}

/// <inheritdoc/>
[Stored]
public abstract class Injected<T> : Injected
{
    /// <summary>
    /// Null when a class was left unfilled. For long and double the question mark adds nothing, as
    /// T is unconstrained: an unfilled value is 0 and cannot be told from a 0 that was set.
    /// </summary>
    public T? value;
}

/// <summary>
/// The widest kind: any EngineObject fits, and its table says no more about the type than that. The
/// classes below have no bodies; each closes the generic base to one type and gives it a name of
/// its own.
/// </summary>
[Stored] public class Injection_object : Injected<EngineObject>;
/// <summary>
/// The value is one array, so a single name stands for the whole list. Both the array and its
/// elements may be null.
/// </summary>
[Stored] public class InjectionArray : Injected<EngineObject?[]>;
[Stored] public class InjectionGameObject : Injected<SceneObject>;
[Stored] public class InjectionGameObjectArray : Injected<SceneObject?[]>;
[Stored] public class InjectionTransform : Injected<Transform>;
[Stored] public class InjectionTransformArray : Injected<Transform?[]>;
[Stored] public class InjectionAnimationCurve : Injected<Curve>;
[Stored] public class InjectionAnimationCurveArray : Injected<Curve?[]>;
[Stored] public class InjectionInputField : Injected<InputField>;
[Stored] public class InjectionInputFieldArray : Injected<InputField?[]>;
[Stored] public class InjectionRawImage : Injected<RawImage>;
[Stored] public class InjectionRawImageArray : Injected<RawImage?[]>;
[Stored] public class InjectionButton : Injected<Button>;
[Stored] public class InjectionButtonArray : Injected<Button?[]>;
/// <summary>
/// Has the same base as InjectionTexture, so the type does not keep other textures out; the two are
/// still different classes, and neither can stand in for the other.
/// </summary>
[Stored] public class InjectionTexture2D : Injected<Texture>;
[Stored] public class InjectionTexture2DArray : Injected<Texture?[]>;
[Stored] public class InjectionMaterial : Injected<Material>;
[Stored] public class InjectionMaterialArray : Injected<Material?[]>;
[Stored] public class InjectionTexture : Injected<Texture>;
[Stored] public class InjectionTextureArray : Injected<Texture?[]>;
[Stored] public class Injectionsprite : Injected<Sprite>;
[Stored] public class InjectionspriteArray : Injected<Sprite?[]>;
[Stored] public class InjectionToggle : Injected<Toggle>;
[Stored] public class InjectionToggleArray : Injected<Toggle?[]>;
[Stored] public class Injectionimage : Injected<Image>;
[Stored] public class InjectionimageArray : Injected<Image?[]>;
[Stored] public class InjectionText : Injected<Text>;
[Stored] public class InjectionTextArray : Injected<Text?[]>;
[Stored] public class InjectionTextAsset : Injected<TextAsset>;
[Stored] public class InjectionTextAssetArray : Injected<TextAsset?[]>;
[Stored] public class InjectionSlider : Injected<Slider>;
[Stored] public class InjectionSliderArray : Injected<Slider?[]>;
[Stored] public class InjectionGameLuaBehaviour : Injected<GameLuaBehaviour>;
[Stored] public class InjectionGameLuaBehaviourArray : Injected<GameLuaBehaviour?[]>;
[Stored] public class InjectionAudioClip : Injected<Sound>;
[Stored] public class InjectionAudioClipArray : Injected<Sound?[]>;
/// <summary>
/// Goes into its table as a whole, so the value has to stay settable for scripts to change it.
/// </summary>
[Stored] public class Injectionlong : Injected<long>;
[Stored] public class InjectionlongArray : Injected<long[]>;
[Stored] public class Injectionstring : Injected<string>;
/// <summary>
/// The elements may be null here, unlike those of the long and double lists, which have 0 where
/// nothing was set.
/// </summary>
[Stored] public class InjectionstringArray : Injected<string?[]>;
[Stored] public class Injectiondouble : Injected<double>;
[Stored] public class InjectiondoubleArray : Injected<double[]>;
[Stored] public class InjectionAnimator : Injected<Animator>;
[Stored] public class InjectionAnimatorArray : Injected<Animator?[]>;
[Stored] public class InjectionDropdown : Injected<Dropdown>;
[Stored] public class InjectionDropdownArray : Injected<Dropdown?[]>;

/// <summary>Only names: the scripts look up by themselves what moves.</summary>
[Stored] public class InjectionTweenAnimation : Injected;
/// <summary>
/// Derives from the base without a value, as its single counterpart does, so Fill cannot take it.
/// Here one name stands for a list whose members are not held at all.
/// </summary>
[Stored] public class InjectionTweenAnimationArray : Injected;
