/*
 * Extends a question's text, whose parts are separated by "|", with a Spanish and a Portuguese
 * part found by its English wording. The translations sit in one constant block of text, which is
 * cut into lines and fields once, when the class is initialised, and kept as a dictionary from the
 * English sentence to its whole line. Complete takes the first part of the text it is given, looks
 * it up there and appends the two translations, or the English twice if no usable line is found.
 * The dictionary is only read after it has been built, so callers need no preparation and the
 * order of their calls does not matter.
 */
namespace Content.TeaserGame;

/// <summary>What the questions say in Spanish and Portuguese. What is missing here is shown in English.</summary>
internal static class Translations
{
    /// <summary>
    /// Number of fields a line of the table must have: English, Spanish, Portuguese. It is not the
    /// number of parts in a completed text, which is four when the input brings two. Complete
    /// compares it with the length of the split line before it reads fields 1 and 2, so a line with
    /// a field missing, or with one "|" too many, counts as untranslated instead of failing or
    /// shifting the columns. "Quack!|¡Cuac!|Quá!" splits into 3 and passes. Raising the number
    /// without adding a column to the lines would turn all of them down, and the game would
    /// silently show English.
    /// </summary>
    private const int Languages = 3;

    /// <summary>
    /// Built once by the static initialiser. Lines stands further down but is a constant, so its
    /// value is already there; as a static readonly field it would still be null at this point.
    /// TrimEntries removes the "\r" left at the end of a line when the source is saved with Windows
    /// line ends, which would otherwise stick to the Portuguese. It trims whole lines, not the
    /// fields around "|". Keys are compared exactly, case and punctuation included. Two lines with
    /// the same English make ToDictionary throw, and then the first use of the class fails with a
    /// TypeInitializationException. A blank line becomes an entry with an empty key, so a second
    /// one would collide too.
    /// </summary>
    private static readonly Dictionary<string, string[]> Known = Lines.Split('\n', StringSplitOptions.TrimEntries).Select(line => line.Split('|'))
        .ToDictionary(line => line[0]);

    /// <summary>Adds both to a text in English and Chinese.</summary>
    public static string Complete(string text)
    {
        // Split returns at least one element for a text that is not null, so index 0 exists even
        // without a "|": "Quack!" alone gives "Quack!", and an empty text gives an empty key. A
        // null text throws here. The part is not trimmed, so a space before the first "|" makes
        // the lookup miss. The Chinese part plays no role in finding the translation.
        var english = text.Split('|')[0];
        // The lookup has to stand before the length check, because line is null when the key is
        // unknown. The given text is kept whole and the new parts go at its end: "Quack!|X"
        // becomes "Quack!|X|¡Cuac!|Quá!", while "Moo?|X", which has no line, becomes
        // "Moo?|X|Moo?|Moo?". Either way two parts are added, so whoever splits the result finds
        // the languages at fixed places, provided the input had exactly two parts. With English
        // alone, Spanish would land in second place, and completing a text twice would append the
        // pair again. A miss raises no error; it only shows as English text.
        return Known.TryGetValue(english, out var line) && line.Length == Languages ? $"{text}|{line[1]}|{line[2]}" : $"{text}|{english}|{english}";
    }

    /// <summary>
    /// One sentence per line, as English|Spanish|Portuguese; the order of the lines has no meaning.
    /// The English field is the key and must equal the first part of the question's text to the
    /// character, so "Taken." and "Taken!" need a line each, and rewording a question means
    /// changing its line here as well. A "|" cannot occur inside a sentence, since it would add a
    /// field. The raw literal drops the indentation given by the closing quotes and the line breaks
    /// next to both delimiters, so no blank entry arises at either end. New lines must be indented
    /// at least as far as those closing quotes, or the code does not compile.
    /// </summary>
    private const string Lines = """
        Quack!|¡Cuac!|Quá!
        Blub.|Glu.|Glub.
        Good night.|Buenas noches.|Boa noite.
        Sleep well.|Que descanses.|Durma bem.
        One more page?|¿Una página más?|Só mais uma página?
        Me too?|¿Yo también?|Eu também?
        Open the door.|Abre la puerta.|Abra a porta.
        Have you tried the door itself?|¿Has probado con la propia puerta?|Já tentou a própria porta?
        Hee hee! That tickles.|¡Jiji! Hace cosquillas.|Hihi! Faz cócegas.
        I only hang here.|Yo solo estoy colgado.|Eu só estou pendurado.
        It was never locked.|Nunca estuvo cerrada.|Nunca esteve trancada.
        The ice cream is melting. Save it!|El helado se derrite. ¡Sálvalo!|O sorvete está derretendo. Salve-o!
        Where is an ice cream best off?|¿Dónde está mejor un helado?|Onde um sorvete fica melhor?
        Peekaboo!|¡Cucú!|Achou!
        Zzz... do not disturb.|Zzz... no molestar.|Zzz... não perturbe.
        I cannot help it.|No puedo evitarlo.|Não consigo evitar.
        Safe in the belly!|¡A salvo en la barriga!|Salvo na barriga!
        Wake the owl.|Despierta al búho.|Acorde a coruja.
        When does she get up?|¿A qué hora se levanta?|A que horas ela se levanta?
        Five more minutes...|Cinco minutos más...|Mais cinco minutos...
        It is day. Hush.|Es de día. Silencio.|É dia. Silêncio.
        Zzz|Zzz|Zzz
        Not before dark.|No antes de la noche.|Só quando escurecer.
        Good morning!|¡Buenos días!|Bom dia!
        Switch on the fan.|Enciende el ventilador.|Ligue o ventilador.
        If the cord is too short, what else can move?|Si el cable es corto, ¿qué más se mueve?|Se o fio é curto, o que mais se mexe?
        Ahhh!|¡Ahhh!|Ahhh!
        How many sheep are there?|¿Cuántas ovejas hay?|Quantas ovelhas há?
        Do clouds have feet?|¿Las nubes tienen patas?|Nuvens têm patas?
        Baa?|¿Bee?|Mé?
        Make strawberry milk.|Prepara leche con fresa.|Faça leite com morango.
        And now stir, with what you hold in your hand.|Y ahora agita, con lo que tienes en la mano.|Agora mexa, com o que você tem na mão.
        That is a salad.|Eso es una ensalada.|Isso é uma salada.
        Phew!|¡Puaj!|Eca!
        Bravo!|¡Bravo!|Bravo!
        One of these is not a toy.|Uno de estos no es un juguete.|Um destes não é um brinquedo.
        Who says that the hand is right?|¿Quién dice que la mano tiene razón?|Quem disse que a mão está certa?
        Me? Of course I am!|¿Yo? ¡Claro que lo soy!|Eu? Claro que sou!
        The cactus would like a hug.|El cactus quiere un abrazo.|O cacto quer um abraço.
        Who does not mind thorns?|¿A quién no le importan las espinas?|Quem não liga para espinhos?
        Oh. It is gone.|Oh. Ya no está.|Ah. Sumiu.
        Ouch. Thank you.|Ay. Gracias.|Ai. Obrigado.
        Too hot, too sharp!|¡Quema y pincha!|Quente e afiado demais!
        The cat cannot reach the fish.|El gato no alcanza el pescado.|O gato não alcança o peixe.
        How long is a cat?|¿Cuánto mide un gato?|Qual é o tamanho de um gato?
        Taken.|Ocupado.|Ocupado.
        Help the rabbit across the river.|Ayuda al conejo a cruzar el río.|Ajude o coelho a cruzar o rio.
        How long is the post?|¿Cuánto mide el poste?|Qual é o tamanho do poste?
        I needed that plug.|Necesitaba ese tapón.|Eu precisava dessa tampa.
        Hem. Only confetti.|Ejem. Solo confeti.|Hum. Só confete.
        Which present is empty?|¿Qué regalo está vacío?|Qual presente está vazio?
        Look at the water.|Mira el agua.|Olhe a água.
        It was cosy in there.|Se estaba bien ahí dentro.|Estava gostoso lá dentro.
        An anvil. As wished.|Un yunque. Como pediste.|Uma bigorna. Como pediu.
        Only air!|¡Solo aire!|Só ar!
        What is the number?|¿Cuál es el número?|Qual é o número?
        How many shoes does each of them need?|¿Cuántos zapatos necesita cada uno?|De quantos sapatos cada um precisa?
        I try, I try!|¡Lo intento, lo intento!|Estou tentando!
        2, 0, 4 and 8 feet!|¡2, 0, 4 y 8 patas!|2, 0, 4 e 8 patas!
        Cheer up the plate.|Alegra al plato.|Anime o prato.
        What is it missing to be able to smile?|¿Qué le falta para poder sonreír?|O que falta para ele sorrir?
        Thank you. Sigh.|Gracias. Ay.|Obrigado. Ai, ai.
        Hahaha!|¡Jajaja!|Hahaha!
        Find the white sheep.|Encuentra la oveja blanca.|Ache a ovelha branca.
        What does one do after playing in the mud?|¿Qué se hace después de jugar en el barro?|O que se faz depois de brincar na lama?
        I get that a lot.|Me pasa mucho.|Sempre me confundem.
        Oh. A real one!|Oh. ¡Una de verdad!|Ah. Uma de verdade!
        Who reaches the finish first?|¿Quién llega primero a la meta?|Quem chega primeiro?
        Look where their noses point.|Mira adónde apuntan sus narices.|Veja para onde os narizes apontam.
        Other way...|Por el otro lado...|Para o outro lado...
        And gone.|Y se fue.|Lá se foi.
        Balance the scales with one single toy.|Equilibra la balanza con un solo juguete.|Equilibre a balança com um só brinquedo.
        Who weighs nothing at all?|¿Quién no pesa nada?|Quem não pesa nada?
        Too much lunch.|Comí demasiado.|Almocei demais.
        It is the fur.|Es el pelo.|É o pelo.
        Boo-tiful!|¡Bú-nísimo!|Buuu-nito!
        Find all three ducks.|Encuentra los tres patos.|Ache os três patos.
        Quack?|¿Cuac?|Quá?
        Make it bright in here.|Haz que haya luz aquí.|Deixe tudo claro aqui.
        What glows at the edge?|¿Qué brilla en el borde?|O que brilha na borda?
        That was the fan.|Eso era el ventilador.|Era o ventilador.
        Got a match?|¿Tienes una cerilla?|Tem um fósforo?
        Do you mind?|¿Te importa?|Dá licença?
        It was day all along!|¡Siempre fue de día!|Já era dia!
        Find five differences.|Encuentra cinco diferencias.|Ache cinco diferenças.
        The cow must leave the rails.|La vaca debe salir de las vías.|A vaca precisa sair dos trilhos.
        Don't push. Invite.|No empujes. Invita.|Não empurre. Convide.
        Moo. Comfortable here.|Muu. Qué cómoda estoy.|Mu. Aqui é gostoso.
        Moo too.|Muu también.|Mu para você também.
        The bear is out fishing. Which cave is his?|El oso salió a pescar. ¿Cuál es su cueva?|O urso foi pescar. Qual é a caverna dele?
        Which way do the toes point?|¿Hacia dónde apuntan los dedos?|Para onde apontam os dedos?
        Sh! People sleep here.|¡Chis! Aquí se duerme.|Psiu! Tem gente dormindo.
        I am on holiday.|Estoy de vacaciones.|Estou de férias.
        Home!|¡En casa!|Em casa!
        The raft is sinking. Put one more thing on it!|La balsa se hunde. ¡Pon una cosa más!|A balsa está afundando. Ponha mais uma coisa!
        What weighs less than nothing?|¿Qué pesa menos que nada?|O que pesa menos que nada?
        Blub!|¡Glu!|Glub!
        Not so light either.|Tampoco es tan ligera.|Também não é leve.
        It is full of water!|¡Está lleno de agua!|Está cheio de água!
        Get everybody into the picture.|Que salgan todos en la foto.|Coloque todos na foto.
        The giraffe is just right. What is too small?|La jirafa está bien. ¿Qué es demasiado pequeño?|A girafa está certa. O que é pequeno demais?
        Bring everybody home.|Lleva a todos a casa.|Leve todos para casa.
        Who always carries the house along?|¿Quién lleva siempre la casa encima?|Quem leva sempre a casa junto?
        Bzz, no, thanks.|Bzz, no, gracias.|Bzz, não, obrigada.
        Too sticky.|Demasiado pegajoso.|Grudento demais.
        A beard! I like it.|¡Una barba! Me gusta.|Uma barba! Gostei.
        Home is where I am.|Mi casa va conmigo.|Meu lar é onde estou.
        What time is it?|¿Qué hora es?|Que horas são?
        Where is the real clock?|¿Dónde está el reloj de verdad?|Onde está o relógio de verdade?
        Turn round!|¡Date la vuelta!|Vire-se!
        Finish the jigsaw.|Termina el rompecabezas.|Termine o quebra-cabeça.
        What is round?|¿Qué es redondo?|O que é redondo?
        I have corners!|¡Yo tengo esquinas!|Eu tenho cantos!
        Hey! Who took the sun?|¡Eh! ¿Quién se llevó el sol?|Ei! Quem levou o sol?
        The way is blocked.|El camino está cortado.|O caminho está fechado.
        Why do the bees like it so much?|¿Por qué les gusta tanto a las abejas?|Por que as abelhas gostam tanto?
        Yummy!|¡Qué rico!|Que delícia!
        My wheels stick!|¡Se me pegan las ruedas!|Minhas rodas grudaram!
        Was that milk chocolate?|¿Era chocolate con leche?|Era chocolate ao leite?
        Bring the goldfish into the water.|Lleva el pececito al agua.|Leve o peixinho para a água.
        Even the ground can be tapped.|También se puede tocar el suelo.|Até o chão pode ser tocado.
        Sorry.|Perdón.|Desculpe.
        Who walked here?|¿Quién pasó por aquí?|Quem passou por aqui?
        Who leaves nothing behind?|¿Quién no deja huella?|Quem não deixa rastro?
        I drag my foot for you.|Por ti arrastro la pata.|Arrasto o pé por você.
        I came down a tree.|Bajé de un árbol.|Desci de uma árvore.
        Me? On foot?|¿Yo? ¿A pie?|Eu? A pé?
        What does the sign say?|¿Qué dice el cartel?|O que diz a placa?
        How do you read small print on a phone?|¿Cómo lees la letra pequeña en el móvil?|Como você lê letras pequenas no celular?
        The moon waves back.|La luna te saluda.|A lua acena de volta.
        Now it is a big pea.|Ahora es un guisante grande.|Agora é uma ervilha grande.
        Hm. Third hour...|Mmm. Tercera hora...|Hum. Terceira hora...
        Oh! Hello!|¡Oh! ¡Hola!|Ah! Olá!
        I hide right before your eyes. Tap me!|Me escondo ante tus ojos. ¡Tócame!|Estou escondido na sua frente. Me toque!
        What have you been looking at all the time?|¿Qué has estado mirando todo el rato?|O que você olhou o tempo todo?
        Only leaves.|Solo hojas.|Só folhas.
        Sh! My hiding place.|¡Chis! Es mi escondite.|Psiu! É meu esconderijo.
        Have you seen my needle?|¿Has visto mi aguja?|Você viu minha agulha?
        It is a mystery.|Es un misterio.|É um mistério.
        Put out all the lights.|Apaga todas las luces.|Apague todas as luzes.
        It is still bright. Why?|Todavía hay luz. ¿Por qué?|Ainda está claro. Por quê?
        One eye, then.|Entonces, solo un ojo.|Então só um olho.
        Get an apple.|Consigue una manzana.|Pegue uma maçã.
        How does the wind do it?|¿Cómo lo hace el viento?|Como o vento faz?
        Still empty. Shake it!|Sigue vacío. ¡Sacúdelo!|Ainda vazio. Sacuda!
        I have two rungs.|Solo tengo dos peldaños.|Só tenho dois degraus.
        I catch butterflies.|Yo cazo mariposas.|Eu pego borboletas.
        I am moving out!|¡Me mudo!|Vou me mudar!
        Who wins the staring match?|¿Quién gana sin parpadear?|Quem ganha sem piscar?
        Just watch them for a while.|Míralos un rato.|Observe-os um pouco.
        That was the wind.|Fue el viento.|Foi o vento.
        I won last year.|El año pasado gané yo.|Ganhei no ano passado.
        Blub. What are lids?|Glu. ¿Qué son los párpados?|Glub. O que são pálpebras?
        There is a draught!|¡Entra aire!|Está entrando vento!
        What is flat and hangs in the wrong place?|¿Qué es plano y cuelga donde no debe?|O que é plano e está no lugar errado?
        I hang on that string.|Cuelgo de esa cuerda.|Estou preso nesse cordão.
        Bye, sponge.|Adiós, esponja.|Tchau, esponja.
        My hat!|¡Mi sombrero!|Meu chapéu!
        Cosy!|¡Qué a gusto!|Que aconchego!
        Write nothing.|No escribas nada.|Não escreva nada.
        Do exactly what it says.|Haz justo lo que dice.|Faça exatamente o que diz.
        But that is something!|¡Pero eso es algo!|Mas isso é alguma coisa!
        Beautifully written.|Muy bien escrito.|Muito bem escrito.
        Share the cheese fairly.|Reparte el queso con justicia.|Divida o queijo com justiça.
        Friends don't weigh each other.|Los amigos no se pesan.|Amigos não se pesam.
        Too much for me!|¡Demasiado para mí!|É demais para mim!
        Find the black cat in the dark.|Encuentra el gato negro en la oscuridad.|Ache o gato preto no escuro.
        The others have found it already.|Los demás ya lo encontraron.|Os outros já o acharam.
        Switch that off.|Apaga eso.|Apague isso.
        Fly to the moon.|Vuela a la luna.|Voe até a lua.
        Where will it be in a second?|¿Dónde estará dentro de un segundo?|Onde ela estará daqui a um segundo?
        Two coffees, please!|¡Dos cafés, por favor!|Dois cafés, por favor!
        All four must still be here tomorrow.|Mañana deben seguir aquí los cuatro.|Amanhã os quatro ainda devem estar aqui.
        Who can sit beside everybody?|¿Quién puede sentarse junto a todos?|Quem pode sentar ao lado de todos?
        It was like that before.|Ya estaba así.|Já estava assim.
        Why does the rabbit never get the carrot?|¿Por qué el conejo nunca alcanza la zanahoria?|Por que o coelho nunca alcança a cenoura?
        Who is holding the rod?|¿Quién lleva la caña?|Quem segura a vara?
        Faster, faster!|¡Más rápido!|Mais rápido!
        No time!|¡No tengo tiempo!|Sem tempo!
        Whose shadow is this?|¿De quién es esta sombra?|De quem é esta sombra?
        Rabbits don't wear sleeves.|Los conejos no llevan mangas.|Coelhos não usam mangas.
        Woof!|¡Guau!|Au!
        My tail is not on it.|Falta mi cola.|Falta o meu rabo.
        My ears are shorter.|Mis orejas son más cortas.|Minhas orelhas são menores.
        It was a hand all along.|Siempre fue una mano.|Era uma mão o tempo todo.
        Make the rabbit bigger than the house.|Haz el conejo más grande que la casa.|Deixe o coelho maior que a casa.
        What do houses look like from a mountain?|¿Cómo se ven las casas desde un monte?|Como as casas parecem do alto do morro?
        Pfff. Too much air.|Pfff. Demasiado aire.|Pfff. Ar demais.
        Put me far away.|Ponme lejos.|Me ponha longe.
        I am a giant!|¡Soy un gigante!|Sou um gigante!
        Stop the rain.|Para la lluvia.|Pare a chuva.
        It goes round me!|¡Me esquiva!|Ela desvia de mim!
        It was only drawn.|Solo estaba dibujada.|Era só um desenho.
        One thing is wrong in this garden.|Algo está mal en este jardín.|Algo está errado neste jardim.
        Look at the ground.|Mira el suelo.|Olhe o chão.
        Somebody must water them.|Alguien tiene que regarlas.|Alguém precisa regar.
        Whee!|¡Yuju!|Iupi!
        My name is on the bucket.|El cubo lleva mi nombre.|O balde tem meu nome.
        Oops. Wrong way.|Uy. Al revés.|Opa. Lado errado.
        The rabbit lives on floor 5. What does it press?|El conejo vive en el piso 5. ¿Qué botón pulsa?|O coelho mora no 5º andar. Que botão ele aperta?
        What is its longest part?|¿Cuál es su parte más larga?|Qual é a parte mais comprida dele?
        Too high!|¡Demasiado alto!|Alto demais!
        I can do better than that.|Llego más arriba.|Alcanço mais alto.
        With an ear! I walk the rest.|¡Con una oreja! Lo demás, a pie.|Com a orelha! O resto vou a pé.
        What can the dragon not set on fire?|¿A qué no puede prender fuego el dragón?|O que o dragão não consegue acender?
        You cannot open an open door.|No se puede abrir una puerta abierta.|Não se abre uma porta aberta.
        A puddle can burn a little.|Un charco también arde un poco.|Uma poça também queima um pouco.
        Lava is only warm stone.|La lava es solo piedra caliente.|Lava é só pedra quente.
        Ironic, isn't it?|Irónico, ¿no?|Irônico, não?
        It burns already! Mushroom?|¡Ya está ardiendo! ¿Una seta?|Já está aceso! Cogumelo?
        Who brought which egg?|¿Quién trajo cada huevo?|Quem trouxe cada ovo?
        Not everybody lays eggs. Some cook them.|No todos ponen huevos. Algunos los cocinan.|Nem todos botam ovos. Alguns cozinham.
        May I have the recipe?|¿Me das la receta?|Pode me dar a receita?
        Mine are warmer.|Los míos son más calientes.|Os meus são mais quentes.
        I only cook.|Yo solo cocino.|Eu só cozinho.
        Let the balloon fly.|Deja volar el globo.|Deixe o balão voar.
        Wait for the wind.|Espera al viento.|Espere o vento.
        Thank you!|¡Gracias!|Obrigada!
        That held a kite.|Eso sujetaba una cometa.|Isso prendia uma pipa.
        My trousers!|¡Mis pantalones!|Minhas calças!
        Bring the little ghost home.|Lleva al fantasmita a casa.|Leve o fantasminha para casa.
        What are you afraid of at night?|¿Qué te da miedo de noche?|Do que você tem medo à noite?
        You go right through me!|¡Me atraviesas!|Você me atravessa!
        Not so dark any more.|Ya no está tan oscuro.|Já não está tão escuro.
        Find three lost coins.|Encuentra tres monedas perdidas.|Ache três moedas perdidas.
        Where did nobody look? Where it all began.|¿Dónde no miró nadie? Donde empezó todo.|Onde ninguém olhou? Onde tudo começou.
        Catch the apple.|Atrapa la manzana.|Pegue a maçã.
        What can you see in the bucket?|¿Qué se ve en el cubo?|O que se vê no balde?
        I never had a bottom.|Nunca tuve fondo.|Nunca tive fundo.
        Zzz. Nearly.|Zzz. Casi.|Zzz. Quase.
        Zzz. Thanks for lunch.|Zzz. Gracias por la comida.|Zzz. Obrigado pelo almoço.
        How many friends sit in the dark?|¿Cuántos amigos hay en la oscuridad?|Quantos amigos estão no escuro?
        Watch the one that is alone.|Fíjate en el que está solo.|Observe o que está sozinho.
        Count me properly.|Cuéntame bien.|Me conte direito.
        I only winked.|Solo guiñé un ojo.|Só pisquei um olho.
        The tulip wants to see the sun.|El tulipán quiere ver el sol.|A tulipa quer ver o sol.
        Flowers get there by themselves, if one helps a bit.|Las flores llegan solas, si se las ayuda un poco.|As flores chegam lá, com uma ajudinha.
        My feet are wet!|¡Tengo los pies mojados!|Meus pés estão molhados!
        I am afraid of splinters.|Me dan miedo las astillas.|Tenho medo de farpas.
        There you are!|¡Ahí estás!|Aí está você!
        Nothing is different. Or is it?|Nada es distinto. ¿O sí?|Nada é diferente. Será?
        Take your time. They take theirs.|Tómate tu tiempo. Ellos también.|Sem pressa. Eles também não têm.
        The answer is behind the question.|La respuesta está detrás de la pregunta.|A resposta está atrás da pergunta.
        Read it once more, word for word.|Léelo otra vez, palabra por palabra.|Leia de novo, palavra por palavra.
        A wall.|Una pared.|Uma parede.
        I brush my teeth!|¡Me estoy lavando los dientes!|Estou escovando os dentes!
        The first door again.|Otra vez la primera puerta.|A primeira porta de novo.
        For you!|¡Para ti!|Para você!
        Put the numbers back on the clock.|Devuelve los números al reloj.|Ponha os números de volta no relógio.
        Which way do the hands run?|¿Hacia dónde giran las agujas?|Para que lado giram os ponteiros?
        The hands stumbled!|¡Las agujas tropezaron!|Os ponteiros tropeçaram!
        Meow backwards: woem.|Miau al revés: uaim.|Miau ao contrário: uaim.
        Both pans must weigh nothing, and something must lie on them.|Los dos platos deben pesar cero, con algo encima.|Os dois pratos devem pesar zero, com algo em cima.
        What pulls upwards?|¿Qué tira hacia arriba?|O que puxa para cima?
        Wheee! Again!|¡Yujuuu! ¡Otra vez!|Iupiii! De novo!
        I weigh two balloons.|Peso dos globos.|Peso dois balões.
        I float!|¡Estoy flotando!|Estou flutuando!
        Who is hanging upside down?|¿Quién cuelga cabeza abajo?|Quem está de cabeça para baixo?
        Where is the sky?|¿Dónde está el cielo?|Onde está o céu?
        I stand quite normally.|Yo estoy de pie, normal.|Estou em pé, normal.
        Got me!|¡Me pillaste!|Me pegou!
        What does the frog see?|¿Qué ve la rana?|O que o sapo vê?
        Add what is above and what the puddle shows.|Suma lo de arriba y lo que muestra el charco.|Some o de cima com o que a poça mostra.
        No, no. I look from below.|No, no. Yo miro desde abajo.|Não, não. Eu olho de baixo.
        Always seven together!|¡Siempre suman siete!|Juntos dão sempre sete!
        Who is the tallest?|¿Quién es el más alto?|Quem é o mais alto?
        What stands on something does not count.|Subirse a algo no vale.|Subir em algo não vale.
        Me! Look up!|¡Yo! ¡Mira arriba!|Eu! Olhe para cima!
        With my mane, yes.|Con la melena, sí.|Com a juba, sim.
        I only wanted a drink.|Solo quería beber.|Só queria beber.
        Make the sum right.|Corrige la cuenta.|Corrija a conta.
        Numbers can stand on their heads.|Los números también hacen el pino.|Números também plantam bananeira.
        Upside down I am a bird.|Tumbado parezco un pájaro.|Deitado pareço um pássaro.
        I am the result. I stay.|Soy el resultado. Me quedo.|Sou o resultado. Eu fico.
        The dog cannot reach the bone.|El perro no alcanza el hueso.|O cachorro não alcança o osso.
        What is the leash tied to?|¿A qué está atada la correa?|A coleira está presa em quê?
        The leash is too short!|¡La correa es muy corta!|A coleira é curta demais!
        I am not coming.|Yo no voy.|Eu não vou.
        Tied to nothing!|¡No estaba atada!|Não estava presa!
        Blow out the candles.|Sopla las velas.|Apague as velinhas.
        Who is full of breath?|¿Quién está lleno de aire?|Quem está cheio de ar?
        Stop! Now it is a soup!|¡Alto! ¡Ahora es una sopa!|Pare! Agora é uma sopa!
        They dance. Again!|Bailan. ¡Otra vez!|Elas dançam. De novo!
        Where is the socket?|¿Dónde está el enchufe?|Onde está a tomada?
        Happy birthday!|¡Feliz cumpleaños!|Feliz aniversário!
        How many months have 28 days?|¿Cuántos meses tienen 28 días?|Quantos meses têm 28 dias?
        Which month has fewer?|¿Qué mes tiene menos?|Que mês tem menos?
        And the others? Have they none?|¿Y los otros? ¿No los tienen?|E os outros? Não têm?
        Some even have more!|¡Algunos hasta tienen más!|Alguns têm até mais!
        Where is the ball?|¿Dónde está la bola?|Onde está a bola?
        Why does the clown grin like that?|¿Por qué se ríe así el payaso?|Por que o palhaço ri assim?
        Taken!|¡Ocupado!|Ocupado!
        Do knock, please.|Llama antes, por favor.|Bata antes, por favor.
        Not that round, am I?|No soy tan redondo, ¿no?|Não sou tão redondo, né?
        Honk! Found it.|¡Mec! La encontraste.|Fom-fom! Achou.
        The king cannot find his crown.|El rey no encuentra su corona.|O rei não acha a coroa.
        Where do people look last?|¿Dónde se mira al final?|Onde se procura por último?
        Don't stare at me. Search!|No me mires. ¡Busca!|Não me olhe. Procure!
        Only socks.|Solo calcetines.|Só meias.
        Pickles. All gone.|Pepinillos. No quedan.|Picles. Acabaram.
        For once it was not me!|¡Esta vez no fui yo!|Desta vez não fui eu!
        So that is why my head is heavy!|¡Por eso me pesaba la cabeza!|Por isso a cabeça pesava!
        Get the key out of the ice.|Saca la llave del hielo.|Tire a chave do gelo.
        What is warm and always with you?|¿Qué está caliente y siempre llevas contigo?|O que é quente e está sempre com você?
        Pfff. Now I am wet.|Pfff. Ahora estoy mojada.|Pfff. Agora estou molhada.
        Brr! I stick to it!|¡Brr! ¡Me he pegado!|Brr! Grudei!
        Oow. My tongue!|¡Au! ¡Mi lengua!|Ai! Minha língua!
        What a warm finger!|¡Qué dedo tan calentito!|Que dedo quentinho!
        Get the ball out of the hole.|Saca la pelota del agujero.|Tire a bola do buraco.
        What do balls do in a bath?|¿Qué hace una pelota en la bañera?|O que a bola faz na banheira?
        Balls cannot climb.|Las pelotas no trepan.|Bolas não sobem escada.
        Now it is even deeper!|¡Ahora es más hondo!|Agora está mais fundo!
        It pulls my braces!|¡Me tira del aparato!|Está puxando meu aparelho!
        It swims!|¡Flota!|Ela boia!
        What were they before?|¿Qué eran antes?|O que eles eram antes?
        Think of fairy tales, too.|Piensa también en los cuentos.|Pense também nos contos de fadas.
        I crawled a lot.|Me arrastraba mucho.|Eu rastejava muito.
        It was narrow in there.|Ahí dentro era estrecho.|Lá dentro era apertado.
        Kiss me, and you will see.|Bésame y lo verás.|Me beije e você verá.
        How many holes has the shirt?|¿Cuántos agujeros tiene la camiseta?|Quantos buracos tem a camiseta?
        How does one get into it? And the moth went right through.|¿Cómo te la pones? Y la polilla la atravesó.|Como se veste? E a traça atravessou tudo.
        Front and back. I was hungry.|Por delante y por detrás. Tenía hambre.|Na frente e atrás. Eu tinha fome.
        Two arms, head, belly, four bites!|¡Dos mangas, cuello, abajo y cuatro mordiscos!|Duas mangas, gola, barra e quatro mordidas!
        You have one match. What do you light first?|Tienes una cerilla. ¿Qué enciendes primero?|Você tem um fósforo. O que acende primeiro?
        With what do you light them?|¿Con qué los enciendes?|Com o que você acende?
        Not me. Really not.|A mí no. De verdad.|Eu não. É sério.
        I am ready. You are not.|Yo estoy listo. Tú no.|Estou pronto. Você não.
        Cold hands light nothing.|Unas manos frías no encienden nada.|Mãos frias não acendem nada.
        Now the others!|¡Ahora los demás!|Agora os outros!
        Give everybody what is theirs.|Da a cada uno lo suyo.|Dê a cada um o que é seu.
        Whose bone is that?|¿De quién es ese hueso?|De quem é esse osso?
        Whoever fetches me!|¡De quien me traiga!|De quem me buscar!
        I am good for long ears.|Soy para orejas largas.|Sou para orelhas compridas.
        Nice, but it is not mine.|Qué bien, pero no es mío.|Legal, mas não é meu.
        My left toe! At last.|¡Mi dedo izquierdo! Por fin.|Meu dedão esquerdo! Até que enfim.
        A rooster lays an egg on the roof. Where does it roll?|Un gallo pone un huevo en el tejado. ¿Hacia dónde rueda?|Um galo bota um ovo no telhado. Para onde ele rola?
        Ask him.|Pregúntale.|Pergunte a ele.
        I have been waiting for years.|Llevo años esperando.|Espero há anos.
        Ask again tomorrow.|Vuelve mañana.|Volte amanhã.
        An egg? Me? I am a boy!|¿Un huevo? ¿Yo? ¡Si soy un chico!|Um ovo? Eu? Sou menino!
        On which number does the car stand?|¿En qué número está el coche?|Em que número está o carro?
        How did the driver see the numbers?|¿Cómo veía los números el conductor?|Como o motorista via os números?
        I came from up there!|¡Vine desde arriba!|Eu vim lá de cima!
        86, 87, 88!|¡86, 87, 88!|86, 87, 88!
        It is far too cold here.|Aquí hace demasiado frío.|Aqui está frio demais.
        Who says how cold it is?|¿Quién dice cuánto frío hace?|Quem diz como está frio?
        Wet wood. Sorry.|Leña mojada. Perdón.|Lenha molhada. Desculpe.
        Cold? It is lovely!|¿Frío? ¡Se está genial!|Frio? Está ótimo!
        Hey! Turn that down!|¡Eh! ¡Baja eso!|Ei! Abaixe isso!
        Tap all who jump higher than the house.|Toca a todos los que saltan más que la casa.|Toque em todos que pulam mais alto que a casa.
        How high does a house jump?|¿Cuánto salta una casa?|Quanto uma casa pula?
        Hop!|¡Hop!|Hop!
        Did you see that?|¿Lo has visto?|Você viu?
        Hup.|Hup.|Upa.
        I have never jumped in my life.|No he saltado en mi vida.|Nunca pulei na vida.
        Show-offs.|Presumidos.|Exibidos.
        Find three things that are the same.|Encuentra tres cosas iguales.|Ache três coisas iguais.
        Nails hold pictures, too.|Los cuadros también tienen clavos.|Quadros também têm pregos.
        The penguin wants to fly.|El pingüino quiere volar.|O pinguim quer voar.
        How do you fly?|¿Cómo vuelas tú?|Como você voa?
        My beak is too sharp.|Mi pico pincha demasiado.|Meu bico é afiado demais.
        That was jumping.|Eso fue saltar.|Isso foi um pulo.
        I am not a bird! Oh, wait.|¡No soy un pájaro! Ah, espera.|Não sou um pássaro! Ah, espera.
        Window seat, please!|¡Ventanilla, por favor!|Janela, por favor!
        Make it snow.|Haz que nieve.|Faça nevar.
        Have you never held such a ball?|¿Nunca has tenido una bola así?|Você nunca segurou uma bola dessas?
        And now? Shake me!|¿Y ahora? ¡Agítame!|E agora? Me sacuda!
        I only drip.|Yo solo goteo.|Eu só pingo.
        I do rain. And noise.|Yo hago lluvia. Y ruido.|Eu faço chuva. E barulho.
        Winter, at last!|¡Por fin, invierno!|Inverno, enfim!
        Which line is longer?|¿Qué línea es más larga?|Que linha é mais comprida?
        Cover the arrows with your fingers.|Tapa las flechas con los dedos.|Cubra as setas com os dedos.
        I only stretch my arms.|Solo estiro los brazos.|Só estico os braços.
        I only pull them in.|Solo los encojo.|Só encolho os meus.
        To a hair!|¡Clavadas!|Iguaizinhas!
        Make a wish.|Pide un deseo.|Faça um pedido.
        Old things need a good rub.|Lo viejo necesita que lo froten.|Coisa velha precisa de uma boa esfregada.
        Too slow!|¡Muy lento!|Lento demais!
        I do luck, not wishes.|Doy suerte, no deseos.|Dou sorte, não desejos.
        Two hundred years, and not one visitor!|¡Doscientos años sin una visita!|Duzentos anos sem uma visita!
        Whose bucket fills first?|¿Qué cubo se llena primero?|Que balde enche primeiro?
        Follow the water with a finger.|Sigue el agua con el dedo.|Siga a água com o dedo.
        Not a drop!|¡Ni una gota!|Nem uma gota!
        Who put a lid in there?|¿Quién puso ahí una tapa?|Quem pôs uma tampa ali?
        Bath time!|¡Hora del baño!|Hora do banho!
        Line them up by size, the smallest first.|Ordénalos por tamaño, del pequeño al grande.|Organize do menor para o maior.
        Who stands far away?|¿Quién está lejos?|Quem está longe?
        I was only far away!|¡Solo estaba lejos!|Eu só estava longe!
        Oh. That big.|Oh. Así de grande.|Ah. Desse tamanho.
        The puppy sleeps. Silence the drum!|El cachorro duerme. ¡Calla el tambor!|O filhote dorme. Cale o tambor!
        Who likes to lie on soft round things?|¿A quién le gusta tumbarse en algo blando y redondo?|Quem gosta de deitar em coisas macias e redondas?
        BOOM! More?|¡BUM! ¿Más?|BUM! Mais?
        Is it morning?|¿Ya es de día?|Já é de manhã?
        SILENCE!!!|¡¡¡SILENCIO!!!|SILÊNCIO!!!
        Mine.|Mío.|Meu.
        How many squares are there?|¿Cuántos cuadrados hay?|Quantos quadrados há?
        Small ones, larger ones, and a very large one.|Pequeños, medianos y uno muy grande.|Pequenos, médios e um bem grande.
        I also live in the large ones.|También vivo en los grandes.|Também moro nos grandes.
        9 and 4 and 1!|¡9 y 4 y 1!|9 e 4 e 1!
        Who is out of the maze first?|¿Quién sale antes del laberinto?|Quem sai primeiro do labirinto?
        A maze has walls, but what has it not?|Un laberinto tiene paredes. ¿Qué no tiene?|Um labirinto tem paredes. O que ele não tem?
        A wall. I like walls.|Una pared. Me gustan las paredes.|Uma parede. Gosto de paredes.
        I have a plan. It is wrong.|Tengo un plan. Está mal.|Tenho um plano. Está errado.
        There is no roof?|¿No hay techo?|Não tem teto?
        Only one of them tells the truth. Who?|Solo uno dice la verdad. ¿Quién?|Só um diz a verdade. Quem?
        If the fox were right, the owl would be right, too.|Si el zorro tuviera razón, el búho también.|Se a raposa estivesse certa, a coruja também estaria.
        The rabbit lies!|¡El conejo miente!|O coelho mente!
        The fox lies!|¡El zorro miente!|A raposa mente!
        Both of them lie!|¡Los dos mienten!|Os dois mentem!
        I never said that.|Yo nunca dije eso.|Eu nunca disse isso.
        Foxes never lie. Ha!|Los zorros nunca mienten. ¡Ja!|Raposas nunca mentem. Ha!
        How often can you take one apple from ten?|¿Cuántas veces puedes quitar una manzana de diez?|Quantas vezes dá para tirar uma maçã de dez?
        How many are there the second time?|¿Cuántas hay la segunda vez?|Quantas há na segunda vez?
        And now they are nine.|Y ahora son nueve.|E agora são nove.
        After that it is one from nine.|Después ya es una de nueve.|Depois já é uma de nove.
        Open the door. Once more.|Abre la puerta. Otra vez.|Abra a porta. Mais uma vez.
        Somebody is at home. What does one do?|Hay alguien en casa. ¿Qué se hace?|Tem alguém em casa. O que se faz?
        We don't fit. We never did.|No encajamos. Nunca.|Não servimos. Nunca servimos.
        Today they bolted it from inside.|Hoy la cerraron por dentro.|Hoje trancaram por dentro.
        Surprise! You know them all!|¡Sorpresa! ¡Las acertaste todas!|Surpresa! Você acertou todas!
        Who would have thought!|¡Quién lo diría!|Quem diria!
        Clever!|¡Qué listo!|Que esperteza!
        You see more than others.|Ves más que los demás.|Você vê mais que os outros.
        So simple, once one knows.|Tan fácil, cuando se sabe.|Tão simples, quando se sabe.
        The owl is impressed.|El búho está impresionado.|A coruja ficou impressionada.
        That was the one.|Esa era.|Era essa.
        """;
}
