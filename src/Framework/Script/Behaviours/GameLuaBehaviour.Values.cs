/// <summary>Lets content hand things and values to the script of an object.</summary>
public partial class GameLuaBehaviour
{
    // What the content fills in, and the tables that scripts look it up in. A single thing is found in the first table, a list in the
    // second.
    public Injection_object[] obj = [];
    /// <summary>
    /// One holder here is a whole list under one name, so this array is a list of lists. It may use
    /// a name that a single thing in obj has too, since the two go into different tables.
    /// </summary>
    public InjectionArray[] objAry = [];
    /// <summary>
    /// Stays null until OnCreate has BuildTables run, as do the tables of the other kinds. A name
    /// whose holder has no value is still a key here, with null behind it, so finding the key does
    /// not mean that there is a thing.
    /// </summary>
    public Dictionary<string, EngineObject?>? objDic;
    public Dictionary<string, EngineObject?[]?>? objDicAry;

    public InjectionGameObject[] GameObjectObj = [];
    public InjectionGameObjectArray[] GameObjectObjAry = [];
    public Dictionary<string, SceneObject?>? GameObjectObjDic;
    public Dictionary<string, SceneObject?[]?>? GameObjectObjDicAry;

    /// <summary>
    /// These two get no tables, and BuildTables passes them over: their holders carry a name and
    /// nothing to look up.
    /// </summary>
    public InjectionTweenAnimation[] TweenAnimationObj = [];
    public InjectionTweenAnimationArray[] TweenAnimationObjAry = [];

    public InjectionAnimationCurve[] AnimationCurveObj = [];
    public InjectionAnimationCurveArray[] AnimationCurveObjAry = [];
    public Dictionary<string, Curve?>? AnimationCurveObjDic;
    public Dictionary<string, Curve?[]?>? AnimationCurveObjDicAry;

    public InjectionInputField[] InputFieldObj = [];
    public InjectionInputFieldArray[] InputFieldObjAry = [];
    public Dictionary<string, InputField?>? InputFieldObjDic;
    public Dictionary<string, InputField?[]?>? InputFieldObjDicAry;

    public InjectionTransform[] TransformObj = [];
    public InjectionTransformArray[] TransformObjAry = [];
    public Dictionary<string, Transform?>? TransformObjDic;
    public Dictionary<string, Transform?[]?>? TransformObjDicAry;

    public InjectionRawImage[] RawImageObj = [];
    public InjectionRawImageArray[] RawImageObjAry = [];
    public Dictionary<string, RawImage?>? RawImageObjDic;
    public Dictionary<string, RawImage?[]?>? RawImageObjDicAry;

    public InjectionButton[] ButtonObj = [];
    public InjectionButtonArray[] ButtonObjAry = [];
    public Dictionary<string, Button?>? ButtonObjDic;
    public Dictionary<string, Button?[]?>? ButtonObjDicAry;

    /// <summary>
    /// Holds the same type as TextureObj below, but fills tables of its own, so one name may stand
    /// in both without a clash.
    /// </summary>
    public InjectionTexture2D[] Texture2DObj = [];
    public InjectionTexture2DArray[] Texture2DObjAry = [];
    public Dictionary<string, Texture?>? Texture2DObjDic;
    public Dictionary<string, Texture?[]?>? Texture2DObjDicAry;

    public InjectionMaterial[] MaterialObj = [];
    public InjectionMaterialArray[] MaterialObjAry = [];
    public Dictionary<string, Material?>? MaterialObjDic;
    public Dictionary<string, Material?[]?>? MaterialObjDicAry;

    public InjectionTexture[] TextureObj = [];
    public InjectionTextureArray[] TextureObjAry = [];
    public Dictionary<string, Texture?>? TextureObjDic;
    public Dictionary<string, Texture?[]?>? TextureObjDicAry;

    public Injectionsprite[] spriteObj = [];
    public InjectionspriteArray[] spriteObjAry = [];
    public Dictionary<string, Sprite?>? spriteObjDic;
    public Dictionary<string, Sprite?[]?>? spriteObjDicAry;

    public InjectionToggle[] ToggleObj = [];
    public InjectionToggleArray[] ToggleObjAry = [];
    public Dictionary<string, Toggle?>? ToggleObjDic;
    public Dictionary<string, Toggle?[]?>? ToggleObjDicAry;

    public Injectionimage[] imageObj = [];
    public InjectionimageArray[] imageObjAry = [];
    public Dictionary<string, Image?>? imageObjDic;
    public Dictionary<string, Image?[]?>? imageObjDicAry;

    public InjectionText[] TextObj = [];
    public InjectionTextArray[] TextObjAry = [];
    public Dictionary<string, Text?>? TextObjDic;
    public Dictionary<string, Text?[]?>? TextObjDicAry;

    public InjectionTextAsset[] TextAssetObj = [];
    public InjectionTextAssetArray[] TextAssetObjAry = [];
    public Dictionary<string, TextAsset?>? TextAssetObjDic;
    public Dictionary<string, TextAsset?[]?>? TextAssetObjDicAry;

    public InjectionSlider[] SliderObj = [];
    public InjectionSliderArray[] SliderObjAry = [];
    public Dictionary<string, Slider?>? SliderObjDic;
    public Dictionary<string, Slider?[]?>? SliderObjDicAry;

    /// <summary>
    /// What is found here is the other component, not its script table; GetBindLuaTable leads from
    /// one to the other. Its own tables are null until its OnCreate has run.
    /// </summary>
    public InjectionGameLuaBehaviour[] GameLuaBehaviourObj = [];
    public InjectionGameLuaBehaviourArray[] GameLuaBehaviourObjAry = [];
    public Dictionary<string, GameLuaBehaviour?>? GameLuaBehaviourObjDic;
    public Dictionary<string, GameLuaBehaviour?[]?>? GameLuaBehaviourObjDicAry;

    /// <summary>
    /// The things themselves are of type Sound; only the holders and the tables are called
    /// AudioClip.
    /// </summary>
    public InjectionAudioClip[] AudioClipObj = [];
    public InjectionAudioClipArray[] AudioClipObjAry = [];
    public Dictionary<string, Sound?>? AudioClipObjDic;
    public Dictionary<string, Sound?[]?>? AudioClipObjDicAry;

    public Injectionlong[] longObj = [];
    public InjectionlongArray[] longObjAry = [];
    /// <summary>
    /// Unlike the tables of things, this one leads to the holder, so a reader has to go on to its
    /// value. The same is true of the string and double tables below.
    /// </summary>
    public Dictionary<string, Injectionlong>? longObjDic;
    public Dictionary<string, InjectionlongArray>? longObjDicAry;

    public Injectionstring[] stringObj = [];
    public InjectionstringArray[] stringObjAry = [];
    public Dictionary<string, Injectionstring>? stringObjDic;
    public Dictionary<string, InjectionstringArray>? stringObjDicAry;

    public Injectiondouble[] doubleObj = [];
    public InjectiondoubleArray[] doubleObjAry = [];
    public Dictionary<string, Injectiondouble>? doubleObjDic;
    public Dictionary<string, InjectiondoubleArray>? doubleObjDicAry;

    public InjectionAnimator[] animatorObj = [];
    public InjectionAnimatorArray[] animatorObjAry = [];
    public Dictionary<string, Animator?>? animatorObjDic;
    /// <summary>
    /// The lists of animators. The name departs from the pattern of the others, as does that of the
    /// dropdown lists below, so a script has to spell it just so.
    /// </summary>
    public Dictionary<string, Animator?[]?>? animatorObjAryDicAry;

    public InjectionDropdown[] DropdownObj = [];
    public InjectionDropdownArray[] DropdownObjAry = [];
    public Dictionary<string, Dropdown?>? DropdownObjDic;
    public Dictionary<string, Dropdown?[]?>? DropdownObjAryDicAry;

    /// <summary>The tables were built.</summary>
    [NotStored] public bool isInit;

    /// <summary>A name that is used twice ends it: later tables stay away.</summary>
    private void BuildTables()
    {
        // One try spans all the kinds, so the order of the calls decides what is there after a
        // failure. With two holders named "speed" in longObj, objDic and objDicAry are complete,
        // longObjDic has the first "speed", longObjDicAry is empty, and the tables from
        // stringObjDic on are still null.
        try
        {
            // The out arguments are the fields themselves, so a table can be seen as soon as it is
            // made, and keeps what it got before an exception. T is inferred from the base class
            // of the holders, here EngineObject.
            Fill(obj, objAry, out objDic, out objDicAry);
            // Plain values need the other method: Fill takes only classes, which long and double
            // are not, and it would put the bare value into the table.
            FillWhole(longObj, longObjAry, out longObjDic, out longObjDicAry);
            FillWhole(stringObj, stringObjAry, out stringObjDic, out stringObjDicAry);
            FillWhole(doubleObj, doubleObjAry, out doubleObjDic, out doubleObjDicAry);
            Fill(animatorObj, animatorObjAry, out animatorObjDic, out animatorObjAryDicAry);
            Fill(DropdownObj, DropdownObjAry, out DropdownObjDic, out DropdownObjAryDicAry);
            Fill(spriteObj, spriteObjAry, out spriteObjDic, out spriteObjDicAry);
            Fill(Texture2DObj, Texture2DObjAry, out Texture2DObjDic, out Texture2DObjDicAry);
            Fill(TextureObj, TextureObjAry, out TextureObjDic, out TextureObjDicAry);
            Fill(MaterialObj, MaterialObjAry, out MaterialObjDic, out MaterialObjDicAry);
            Fill(imageObj, imageObjAry, out imageObjDic, out imageObjDicAry);
            Fill(TextObj, TextObjAry, out TextObjDic, out TextObjDicAry);
            Fill(TextAssetObj, TextAssetObjAry, out TextAssetObjDic, out TextAssetObjDicAry);
            Fill(SliderObj, SliderObjAry, out SliderObjDic, out SliderObjDicAry);
            Fill(GameLuaBehaviourObj, GameLuaBehaviourObjAry, out GameLuaBehaviourObjDic, out GameLuaBehaviourObjDicAry);
            Fill(GameObjectObj, GameObjectObjAry, out GameObjectObjDic, out GameObjectObjDicAry);
            Fill(TransformObj, TransformObjAry, out TransformObjDic, out TransformObjDicAry);
            Fill(AudioClipObj, AudioClipObjAry, out AudioClipObjDic, out AudioClipObjDicAry);
            Fill(RawImageObj, RawImageObjAry, out RawImageObjDic, out RawImageObjDicAry);
            Fill(ButtonObj, ButtonObjAry, out ButtonObjDic, out ButtonObjDicAry);
            Fill(ToggleObj, ToggleObjAry, out ToggleObjDic, out ToggleObjDicAry);
            Fill(InputFieldObj, InputFieldObjAry, out InputFieldObjDic, out InputFieldObjDicAry);
            // Being last, these tables are missing after a failure in any kind above. A new kind
            // needs a call of its own in this list, or its tables stay null.
            Fill(AnimationCurveObj, AnimationCurveObjAry, out AnimationCurveObjDic, out AnimationCurveObjDicAry);
        }
        catch (Exception problem) when (problem is ArgumentException or NullReferenceException)
        {
            // A repeated name or a null one gives an ArgumentException, a null array or a null
            // holder a NullReferenceException. These end in a warning and the object lives on
            // without the remaining tables; other exceptions leave the method before isInit is
            // set.
            Log.Warn(problem.Message, this);
        }

        // Set after a caught failure too, so OnCreate does not build a second time and the tables
        // stay as far as they came.
        isInit = true;
    }

    /// <summary>
    /// Takes the values out of their holders. An array such as InjectionButton[] can be passed as
    /// Injected&lt;Button&gt;[] because arrays of classes are covariant; that holds for reading,
    /// while storing another kind of holder in it would throw.
    /// </summary>
    private static void Fill<T>(Injected<T>[] singles, Injected<T?[]>[] lists, out Dictionary<string, T?>? single,
        out Dictionary<string, T?[]?>? list)
        where T : class
    {
        // Both tables are made before either is filled, so a failure among the singles leaves the
        // lists' table empty and not null.
        single = [];
        list = [];
        // Add throws on a second use of a name, where the indexer would silently replace the first
        // thing. Names are compared exactly: "Icon" and "icon" are two.
        foreach (var holder in singles) single.Add(holder.name, holder.value);
        // The array goes in as it is, without a copy, so a change to one of its elements shows in
        // the holder too.
        foreach (var holder in lists) list.Add(holder.name, holder.value);
    }

    /// <summary>Of plain values the scripts get the holder itself, so that they can change them.</summary>
    private static void FillWhole<T, TList>(T[] singles, TList[] lists, out Dictionary<string, T>? single,
        out Dictionary<string, TList>? list)
        where T : Injected
        where TList : Injected
    {
        // The constraint to Injected is enough here, as only the name is read and the value is
        // left to whoever finds the holder.
        single = [];
        list = [];
        // The table and the array share one holder. If "hp" holds 5 and a script sets its value to
        // 3, the holder in longObj reads 3 as well.
        foreach (var holder in singles) single.Add(holder.name, holder);
        // Through the holder a script can put a whole new array in place, not only change the
        // elements of the old one.
        foreach (var holder in lists) list.Add(holder.name, holder);
    }
}
